"""Draws the game's pictures into content/resources.

    python3 tools/look/draw.py [kit] [icons] ...

Without names it draws everything. Colours come from content/look.json, so a
change there reaches every picture.
"""
import importlib
import sys

SETS = ["kit", "icons", "chests", "scenes", "arenas", "faces"]

for name in sys.argv[1:] or SETS:
    importlib.import_module(name).draw()
