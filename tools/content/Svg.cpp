/*
 * Renders SVG text into an Image with librsvg and cairo, parsing the text anew for each call;
 * failures to parse or render come out as std::runtime_error.
 */
#include "tools/content/Svg.h"
#include <librsvg/rsvg.h>
#include <memory>
#include <stdexcept>

namespace {

struct Release {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* context) const { cairo_destroy(context); }
};

[[noreturn]] void Fail(GError* error) {
    // Copied before g_clear_error frees the message.
    std::string text = error ? error->message : "not a drawing";
    g_clear_error(&error);
    throw std::runtime_error(text);
}

std::unique_ptr<RsvgHandle, Release> Parse(const std::string& svg) {
    GError* error = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) Fail(error);
    return std::unique_ptr<RsvgHandle, Release>(handle);
}

}

Image Svg::Draw(const std::string& svg, const Area& area, int width, int height) {
    auto handle = Parse(svg);
    Area own = AreaOf(svg);
    Image image(width, height);
    // Cairo draws straight into the image's pixels, four bytes each, so the image must outlive the
    // surface.
    std::unique_ptr<cairo_surface_t, Release> surface(cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(image.pixels.data()), CAIRO_FORMAT_ARGB32, width, height, width * 4));
    std::unique_ptr<cairo_t, Release> context(cairo_create(surface.get()));
    // For an area at 10,20 of 50 by 25 and a size of 100 by 100, the scales are 2 and 4; the
    // drawing's point 10,20 lands on 0,0 and 60,45 on 100,100.
    cairo_scale(context.get(), width / area.width, height / area.height);
    RsvgRectangle place{-area.x, -area.y, own.width, own.height};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(handle.get(), context.get(), &place, &error)) Fail(error);
    cairo_surface_flush(surface.get());
    return image;
}

Svg::Area Svg::AreaOf(const std::string& svg) {
    // x and y stay 0.
    Area area{};
    if (!rsvg_handle_get_intrinsic_size_in_pixels(Parse(svg).get(), &area.width, &area.height))
        throw std::runtime_error("it has no width and height in pixels");
    return area;
}
