import {
  type DegreeNote,
  differingFeatures,
  SANDWICH_FEATURE_VALUES,
  SANDWICH_FEATURES,
  type SandwichFeature,
  type SandwichLevel,
  sandwichSolution,
  type TuneFeatures,
  toGameNote,
  tuneFeatures,
} from '@tuvo/lessons'

/** A feature and its value, as the texts are named: "height.low". */
export type FeatureValue = {
  [Feature in SandwichFeature]: `${Feature}.${TuneFeatures[Feature]}`
}[SandwichFeature]

const named = (feature: SandwichFeature, value: string) => `${feature}.${value}` as FeatureValue

export function featureValues(notes: DegreeNote[]): FeatureValue[] {
  const features = tuneFeatures(notes)
  return SANDWICH_FEATURES.map((feature) => named(feature, features[feature]))
}

/** What to change about a filling that is too like its bread; nothing when they differ enough. */
export function checkSandwich(
  bread: DegreeNote[],
  filling: DegreeNote[],
  differ = 2,
): FeatureValue | undefined {
  const features = tuneFeatures(bread)
  const differing = differingFeatures(features, tuneFeatures(filling))
  const alike = SANDWICH_FEATURES.find((feature) => !differing.includes(feature))
  if (differing.length >= differ || !alike) return undefined
  const other = SANDWICH_FEATURE_VALUES[alike].find((value) => value !== features[alike])
  return named(alike, other ?? '')
}

/** A sandwich that wins the level: the numbers of its cards, or what is written into it. */
export function solutionOf(level: SandwichLevel) {
  const { breads = [], fillings = [], write } = level
  const found = sandwichSolution(level)
  if (!found) return undefined
  const notes = found.filling.map(toGameNote)
  return {
    bread: breads.indexOf(found.bread),
    filling: write ? undefined : fillings.findIndex(({ notes }) => notes === found.filling),
    written: write ? notes.map(({ d }) => d) : undefined,
    long: notes.flatMap(({ len }, slot) => (len > 1 ? slot : [])),
  }
}
