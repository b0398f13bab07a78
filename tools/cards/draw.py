#!/usr/bin/env python3
"""Draws every picture of the cards, creeps, shots, traps and effects as SVG."""
import json
from pathlib import Path

import art.kit
from art import creeps, small, towers_a, towers_b
from art.kit import INK, Picture, box, clip, closed, mix, poly, shade

HERE = Path(__file__).resolve().parent
RESOURCES = HERE.parent.parent / "content" / "resources"
RARITIES = {"Common": "#8FA9B8", "Rare": "#1BA8E0", "Epic": "#B04BE0", "Legendary": "#F5B400"}


def save(path, svg):
    path = RESOURCES / f"{path}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(svg, encoding="utf-8")


def backdrop(base, highlight):
    """Card art: rays of light in the card's own colours behind the figure."""
    far, near = shade(base, 0.5), mix(mix(base, highlight, 0.45), "#FFFFFF", 0.12)
    rays = "".join(poly("128,128 106,-80 150,-80").turn(turn + 22.5, 128, 128).d() for turn in range(0, 360, 45))
    return (f'<defs><radialGradient id="g"><stop offset="0" stop-color="{near}"/><stop offset="1" stop-color="{far}"/></radialGradient></defs>'
            f'<path d="{box(0, 0, 256, 256, 24).d()}" fill="url(#g)"/>'
            f'<path d="{inside(rays)}" fill="#FFFFFF" opacity="0.1"/>\n')


def inside(rays):
    """Rays end at the edge of the card, as the renderer cannot cut them off."""
    edges = (lambda x, y: x, lambda x, y: 256 - x, lambda x, y: y, lambda x, y: 256 - y)
    parts = []
    for points in art.kit.Path(rays).outlines():
        for edge in edges:
            points = clip(points, edge)
        parts.append(closed(points).d())
    return "".join(parts)


def frame(colour):
    """The border of a rarity, empty in the middle."""
    return ('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256">\n<g fill="none">'
            f'<path d="{box(11, 11, 234, 234, 30).d()}" stroke="{INK}" stroke-width="22"/>'
            f'<path d="{box(11, 11, 234, 234, 30).d()}" stroke="{colour}" stroke-width="12"/>'
            f'<path d="M24 236L24 40Q24 24 40 24L200 24" stroke="{mix(colour, "#FFFFFF", 0.5)}" stroke-width="4" stroke-linecap="round" '
            'transform="translate(-14 -14)"/></g>\n</svg>\n')


def draw(folder, figures, **look):
    for name, figure in figures.items():
        picture = Picture(**look)
        figure(picture)
        save(f"{folder}/{name}", picture.svg())


def main():
    figures = {**towers_a.DRAW, **towers_b.DRAW}
    for row in json.loads((HERE / "design.json").read_text(encoding="utf-8"))["cards"]:
        picture = Picture()
        figures[row["name"]](picture, *row["colors"])
        save(f"Sprites/Icons/Tower_{row['id']}_Icon", picture.svg())
        save(f"Sprites/Players/Tower_{row['id']}", picture.svg(backdrop(*row["colors"]), 0.09))

    for rarity, colour in RARITIES.items():
        save(f"Sprites/CardRarityBackgrounds/{rarity}", frame(colour))
        save(f"Sprites/CardRarityBackgrounds/{rarity}_Square", frame(colour))
    save("Sprites/CardRarityBackgrounds/Background", '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256">\n'
         f'<path d="{box(0, 0, 256, 256, 36).d()}" fill="#2E3A56"/></svg>\n')

    for row in json.loads((HERE / "combat.json").read_text(encoding="utf-8"))["creeps"]:
        picture = Picture()
        creeps.DRAW[row["name"]](picture, row["colour"])
        save(f"Pictures/Creep/{row['name']}", picture.svg())
        if "boss" in row:
            save(f"Sprites/Bosses/{row['unitName']}", picture.svg())

    draw("Pictures/Shot", small.SHOTS, rim=26)
    draw("Pictures/Trap", small.TRAPS)
    draw("Pictures/Effect", small.EFFECTS, rim=26)
    draw("Sprites/Icons", small.MONEY)


if __name__ == "__main__":
    main()
