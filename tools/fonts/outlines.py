"""Outlines of TrueType glyphs as plain points, and a round pen that draws them."""

from math import atan2, cos, pi, radians, sin
from typing import NamedTuple


class Outline(NamedTuple):
    points: list
    """The index of each contour's last point."""
    ends: list
    """Whether a point lies on the curve."""
    on_curve: list

    def contour(self, index):
        first = self.ends[index - 1] + 1 if index else 0
        last = self.ends[index]
        part = slice(first, last + 1)
        return Outline(self.points[part], [last - first], self.on_curve[part])

    def contours(self):
        return [self.contour(index) for index in range(len(self.ends))]

    def moved(self, right, up):
        return self._replace(points=[(x + right, y + up) for x, y in self.points])

    def joined(self, other):
        offset = len(self.points)
        return Outline(
            self.points + other.points,
            self.ends + [end + offset for end in other.ends],
            self.on_curve + other.on_curve,
        )

    def box(self):
        xs = [x for x, _ in self.points]
        ys = [y for _, y in self.points]
        return min(xs), min(ys), max(xs), max(ys)

    @property
    def bottom(self):
        return self.box()[1]

    @property
    def top(self):
        return self.box()[3]

    @property
    def middle(self):
        left, _, right, _ = self.box()
        return (left + right) / 2


def arc(centre, radius, start, end, parts):
    """Points of an arc from one angle to another, in degrees, without its last point."""
    points, on_curve = [], []
    step = (end - start) / parts
    for index in range(parts):
        begin = radians(start + index * step)
        between = radians(start + (index + 0.5) * step)
        reach = radius / cos(radians(step / 2))
        points.append((centre[0] + radius * cos(begin), centre[1] + radius * sin(begin)))
        points.append((centre[0] + reach * cos(between), centre[1] + reach * sin(between)))
        on_curve += [1, 0]
    return points, on_curve


def closed(*arcs):
    points = [point for part, _ in arcs for point in part]
    on_curve = [flag for _, flags in arcs for flag in flags]
    return Outline(points, [len(points) - 1], on_curve)


def line(start, end, thickness):
    """A line with round ends."""
    angle = atan2(end[1] - start[1], end[0] - start[0]) * 180 / pi
    radius = thickness / 2
    return closed(
        arc(end, radius, angle + 90, angle - 90, 4),
        arc(start, radius, angle - 90, angle - 270, 4),
    )


def stroke(points, thickness):
    """Lines from point to point."""
    outline = line(points[0], points[1], thickness)
    for start, end in zip(points[1:], points[2:]):
        outline = outline.joined(line(start, end, thickness))
    return outline


def polygon(points):
    return Outline(list(points), [len(points) - 1], [1] * len(points))
