import './spark.css'

const SPARKS = 7

/** Seven sparks for something done well. */
export function Spark() {
  return (
    <div className="spark" aria-hidden="true">
      {Array.from({ length: SPARKS }, (_, i) => (
        <i key={i} className={`g-renk g-d${i + 1}`} />
      ))}
    </div>
  )
}
