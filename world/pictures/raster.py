"""Draws SVG within this process. A program started for each picture would read the fonts again each time."""
import ctypes
import os

CAIRO, RSVG, GOBJECT = map(ctypes.CDLL, ("libcairo.so.2", "librsvg-2.so.2", "libgobject-2.0.so.0"))
POINTER, DOUBLE = ctypes.c_void_p, ctypes.c_double
WRITE = ctypes.CFUNCTYPE(ctypes.c_int, POINTER, POINTER, ctypes.c_uint)
UNLIMITED, ARGB = 1, 0
CAIRO.cairo_svg_surface_create_for_stream.argtypes = [WRITE, POINTER, DOUBLE, DOUBLE]
for made in (
    CAIRO.cairo_svg_surface_create_for_stream,
    CAIRO.cairo_image_surface_create,
    CAIRO.cairo_image_surface_get_data,
    CAIRO.cairo_create,
    RSVG.rsvg_handle_new_with_flags,
):
    made.restype = POINTER


def draw(svg, surface, use=lambda surface: None, size=None):
    """Draws on what `surface` makes for a width and a height, and returns what `use` makes of it."""
    handle = POINTER(RSVG.rsvg_handle_new_with_flags(UNLIMITED))
    area = (DOUBLE * 4)()  # x, y, width, height
    read = (
        RSVG.rsvg_handle_write(handle, svg, ctypes.c_size_t(len(svg)), None)
        and RSVG.rsvg_handle_close(handle, None)
        and RSVG.rsvg_handle_get_intrinsic_size_in_pixels(handle, ctypes.byref(area, 16), ctypes.byref(area, 24))
    )
    area[2:] = size or area[2:]
    target = POINTER(surface(*area[2:]))
    context = POINTER(CAIRO.cairo_create(target))
    drawn = read and RSVG.rsvg_handle_render_document(handle, context, area, None)
    CAIRO.cairo_destroy(context)
    CAIRO.cairo_surface_flush(target)
    result = use(target) if drawn else None
    CAIRO.cairo_surface_destroy(target)
    GOBJECT.g_object_unref(handle)
    if not drawn:
        raise ValueError(f"this can't be drawn: {svg[:200]}")
    return result


def pixels(width, height):
    return CAIRO.cairo_image_surface_create(ARGB, round(width), round(height))


def save(svg, file):
    """Writes a picture as PNG."""
    if draw(svg, pixels, lambda surface: CAIRO.cairo_surface_write_to_png(surface, os.fsencode(file))):
        raise OSError(f"{file} can't be written")


def opacity(svg, size):
    """How much of each pixel is covered, of 255, row by row, in a square of this size."""
    covered = lambda surface: ctypes.string_at(CAIRO.cairo_image_surface_get_data(surface), size * size * 4)[3::4]
    return draw(svg, pixels, covered, (size, size))


def shapes(svg):
    """The same picture as an SVG of nothing but shapes: texts have become outlines."""
    parts = []

    def write(_, data, size):
        parts.append(ctypes.string_at(data, size))
        return 0

    write = WRITE(write)
    draw(svg, lambda width, height: CAIRO.cairo_svg_surface_create_for_stream(write, None, width, height))
    return b"".join(parts).decode()
