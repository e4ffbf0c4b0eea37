"""Draws an SVG text to a PNG file with librsvg, which comes with rsvg-convert. Starting that program for each of the 1,600
pictures would take more than half as long as drawing them."""
import os
from ctypes import CDLL, POINTER, Structure, byref, c_char_p, c_double, c_int, c_ssize_t, c_uint32, c_void_p

os.environ["RAYON_NUM_THREADS"] = "1"       # librsvg gets one thread, because one process runs per core

rsvg, cairo, gobject, gio, libc = map(CDLL, ("librsvg-2.so.2", "libcairo.so.2", "libgobject-2.0.so.0", "libgio-2.0.so.0", None))
if hasattr(libc, "mallopt"):        # only the GNU C library has it
    # Keeps freed memory instead of returning it to the system, which halves the time for a portrait.
    M_TRIM_THRESHOLD, M_MMAP_MAX = -1, -4
    libc.mallopt(M_TRIM_THRESHOLD, 1_000_000_000)
    libc.mallopt(M_MMAP_MAX, 0)


class GError(Structure):
    _fields_ = [("domain", c_uint32), ("code", c_int), ("message", c_char_p)]


class Rectangle(Structure):
    _fields_ = [(name, c_double) for name in ("x", "y", "width", "height")]


def declare(function, result, *arguments):
    function.restype, function.argtypes = result, arguments
    return function


UNLIMITED, ARGB32 = 1, 0
open_text = declare(gio.g_memory_input_stream_new_from_data, c_void_p, c_char_p, c_ssize_t, c_void_p)
read = declare(rsvg.rsvg_handle_new_from_stream_sync, c_void_p, c_void_p, c_void_p, c_int, c_void_p, c_void_p)
get_size = declare(rsvg.rsvg_handle_get_intrinsic_size_in_pixels, c_int, c_void_p, c_void_p, c_void_p)
render = declare(rsvg.rsvg_handle_render_document, c_int, c_void_p, c_void_p, c_void_p, c_void_p)
release = declare(gobject.g_object_unref, None, c_void_p)
new_surface = declare(cairo.cairo_image_surface_create, c_void_p, c_int, c_int, c_int)
new_context = declare(cairo.cairo_create, c_void_p, c_void_p)
write_png = declare(cairo.cairo_surface_write_to_png, c_int, c_void_p, c_char_p)
end_context = declare(cairo.cairo_destroy, None, c_void_p)
end_surface = declare(cairo.cairo_surface_destroy, None, c_void_p)
explain = declare(cairo.cairo_status_to_string, c_char_p, c_int)


def paint(svg, png):
    """Raises ValueError if the text has errors or the file cannot be written."""
    text, fault, width, height = svg.encode(), POINTER(GError)(), c_double(), c_double()
    stream = open_text(text, len(text), None)
    picture = read(stream, None, UNLIMITED, None, byref(fault))
    release(stream)
    if not picture:
        raise ValueError(fault.contents.message.decode())
    get_size(picture, byref(width), byref(height))
    surface = new_surface(ARGB32, round(width.value), round(height.value))
    context = new_context(surface)
    drawn = render(picture, context, byref(Rectangle(0, 0, width, height)), byref(fault))
    release(picture)
    end_context(context)
    failed = drawn and write_png(surface, os.fsencode(png))
    end_surface(surface)
    if not drawn:
        raise ValueError(fault.contents.message.decode())
    if failed:
        raise ValueError(f"cannot write {png}: {explain(failed).decode()}")
