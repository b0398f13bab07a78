#!/usr/bin/env python3
"""Draws every picture of the cards, creeps, shots, traps and effects as SVG."""
import json
import sys
from pathlib import Path

from art import towers_a
try:
    from art import towers_b
except ImportError:
    towers_b = None
from art.kit import Picture

HERE = Path(__file__).resolve().parent
RESOURCES = HERE.parent.parent / "content" / "resources"


def save(path, picture):
    path = RESOURCES / f"{path}.svg"
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(picture.svg(), encoding="utf-8")


def main():
    figures = {**towers_a.DRAW, **(towers_b.DRAW if towers_b else {})}
    for row in json.loads((HERE / "design.json").read_text(encoding="utf-8"))["cards"]:
        if row["name"] in figures:
            picture = Picture()
            figures[row["name"]](picture, *row["colors"])
            save(f"Sprites/Icons/Tower_{row['id']}_Icon", picture)


if __name__ == "__main__":
    main()
