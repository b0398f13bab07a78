"""Renders the game's pictures with the game's own picture library onto one sheet.

    python3 tools/look/sheet.py OUT.png COLUMNS CELL FILE.svg...

What a browser shows is no proof: this sheet shows what the player will see. It needs ImageMagick.
"""
import ctypes
import ctypes.util
import os
import subprocess
import sys
import tempfile


def library(name):
    return ctypes.CDLL(ctypes.util.find_library(name) or f"lib{name}.so")


sdl, image = library("SDL2-2.0"), library("SDL2_image-2.0")
sdl.SDL_RWFromFile.restype = ctypes.c_void_p
image.IMG_LoadSizedSVG_RW.restype = ctypes.c_void_p
image.IMG_LoadSizedSVG_RW.argtypes = [ctypes.c_void_p, ctypes.c_int, ctypes.c_int]
image.IMG_SavePNG.argtypes = [ctypes.c_void_p, ctypes.c_char_p]
sdl.SDL_FreeSurface.argtypes = [ctypes.c_void_p]


def render(svg, png, width=0, height=0):
    """Draws one SVG into a PNG; a width or height of 0 follows the other."""
    source = sdl.SDL_RWFromFile(svg.encode(), b"rb")
    surface = image.IMG_LoadSizedSVG_RW(source, width, height)
    if not surface:
        raise SystemExit(f"{svg}: the renderer can't read it")
    image.IMG_SavePNG(surface, png.encode())
    sdl.SDL_FreeSurface(surface)


def main(out, columns, cell, files):
    with tempfile.TemporaryDirectory() as folder:
        args = ["montage", "-background", "#5A4390", "-fill", "white", "-pointsize", "15",
                "-geometry", f"{cell}x{cell}+10+10", "-tile", f"{columns}x"]
        for i, svg in enumerate(files):
            png = os.path.join(folder, f"{i}.png")
            render(svg, png, int(cell), 0)
            args += ["-label", os.path.splitext(os.path.basename(svg))[0], png]
        subprocess.run(args + [out], check=True)


if __name__ == "__main__":
    main(sys.argv[1], sys.argv[2], sys.argv[3], sys.argv[4:])
