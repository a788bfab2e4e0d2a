/*
 * Draws films from a JSON description and encodes them. MakeFilm parses the text into a Film,
 * whose layers hold tracks and swings that give each value at a given time. Film::At draws one
 * picture from these alone and changes nothing, so Encode can have several drawn at once while it
 * feeds earlier ones, in order, to one FilmFile for each width. NeedsOfFilm reads the same text
 * beforehand to tell which pictures and sound have to be at hand.
 */
#include "tools/content/Films.h"
#include <algorithm>
#include <cairo.h>
#include <cmath>
#include <functional>
#include <future>
#include <map>
#include <nlohmann/json.hpp>
#include <numbers>
#include <set>
#include <stdexcept>
#include "tools/content/FilmFile.h"

using nlohmann::ordered_json;
using std::numbers::pi;

namespace {

/// A number that changes over the time of a film.
class Track {
public:
    // Without an entry the track stays at `usual`, and a plain number becomes a single key, so At
    // needs no special cases. Keys must come in order of time.
    Track(const ordered_json& layer, const char* name, double usual) : keys{{0, usual, false}} {
        if (!layer.contains(name)) return;
        const ordered_json& json = layer[name];
        keys.clear();
        if (json.is_number()) keys.push_back({0, json, false});
        else
            for (const ordered_json& key : json)
                keys.push_back({key.at(0), key.at(1), key.size() > 2 && key.at(2) == "linear"});
        if (keys.empty()) throw std::runtime_error(std::string(name) + " has no key");
    }

    // Before the first key and after the last one the value stands still. For keys [0, -4] and
    // [1.5, 1], time 0.75 is halfway and gives -1.5; time 0.375 gives about -3.27 gently and -2.75
    // evenly.
    double At(double time) const {
        size_t next = 0;
        while (next < keys.size() && keys[next].time <= time) ++next;
        if (next == 0) return keys.front().value;
        if (next == keys.size()) return keys.back().value;
        const Key &a = keys[next - 1], &b = keys[next];
        // The search leaves a.time <= time < b.time, so this never divides by zero. Two keys with
        // the same time make a jump to the later one.
        double u = (time - a.time) / (b.time - a.time);
        // The key being reached decides how it is reached; a cosine starts and ends slowly.
        if (!b.isLinear) u = (1 - std::cos(pi * u)) / 2;
        return a.value + (b.value - a.value) * u;
    }

private:
    struct Key {
        double time, value;
        bool isLinear;
    };
    std::vector<Key> keys;
};

/// An endless to and fro.
struct Swing {
    // Without an entry the amount of 0 means no movement, and 1 second keeps the division valid.
    double amount = 0, seconds = 1;
    Swing(const ordered_json& layer, const char* name) {
        if (layer.contains(name)) amount = layer[name].at(0), seconds = layer[name].at(1);
    }
    // Starts in the middle: [5, 2] is at 0 first, at 5 after half a second and at -5 after one and
    // a half.
    double At(double time) const { return amount * std::sin(2 * pi * time / seconds); }
};

struct Layer {
    struct Part {
        // Points into the caller's pictures, which must outlive the layer.
        const Picture* picture;
        double x, y;
    };
    std::vector<Part> parts;
    Track x, y, scale, turn, alpha, iris;
    Swing sway, rise;
    bool isIris;

    Layer(const ordered_json& json, const std::function<const Picture&(const std::string&)>& find)
        : x(json, "x", 0), y(json, "y", 0), scale(json, "scale", 1), turn(json, "turn", 0), alpha(json, "alpha", 1),
          iris(json, "iris", 0), sway(json, "sway"), rise(json, "float"), isIris(json.contains("iris")) {
        // A misspelt key would otherwise be ignored without a word.
        static const std::set<std::string> known{"pictures", "x",    "y",    "scale", "turn",
                                                 "alpha",    "iris", "sway", "float"};
        for (auto& [key, value] : json.items())
            if (!known.contains(key)) throw std::runtime_error("unknown key \"" + key + "\"");
        // An iris needs no pictures. Elsewhere a part without a place sits at 0, 0 of its layer.
        if (!isIris)
            for (const ordered_json& part : json.at("pictures"))
                parts.push_back({&find(part.at(0)), part.size() > 1 ? part.at(1).get<double>() : 0,
                                 part.size() > 2 ? part.at(2).get<double>() : 0});
    }
};

class Film {
public:
    double length;
    // The largest of `widths`: pictures are drawn once at this width, and narrower films cut out
    // their middle.
    int rate, height, width = 0;
    std::map<std::string, int> widths;  // of the films

    Film(const ordered_json& json, const std::function<const Picture&(const std::string&)>& find)
        : length(json.at("length")), rate(json.at("rate")), height(json.at("height")),
          background(std::stoul(json.at("background").get<std::string>().substr(1), nullptr, 16)) {
        for (auto& [name, wide] : json.at("films").items()) {
            widths[name] = wide;
            width = std::max(width, widths[name]);
        }
        for (const ordered_json& layer : json.at("layers")) layers.emplace_back(layer, find);
    }

    Image At(double time) const {
        Image image(width, height);
        cairo_surface_t* surface = SurfaceOf(image);
        cairo_t* context = cairo_create(surface);
        SetBackground(context);
        cairo_paint(context);
        // Pixels for one unit: 54 at a height of 540.
        const double unit = height / 10.0;
        // The origin is the middle of the bottom edge, so the view reaches from y = -10 at the top
        // to 0.
        cairo_translate(context, width / 2.0, height);
        cairo_scale(context, unit, unit);  // y goes down from here on, as in all drawings
        // In the order of the file, so an iris covers only the layers before it.
        for (const Layer& layer : layers)
            layer.isIris ? DrawIris(context, layer.iris.At(time)) : Draw(context, layer, time);
        cairo_destroy(context);
        cairo_surface_destroy(surface);
        return image;
    }

private:
    unsigned long background;
    std::vector<Layer> layers;

    // Cairo works on the pixels of the image itself, so the image has to outlive the surface. The
    // cast is needed for pictures that serve as a source, which are only read.
    static cairo_surface_t* SurfaceOf(const Image& image) {
        auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(image.pixels.data()));
        return cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, image.width, image.height,
                                                   image.width * 4);
    }

    void SetBackground(cairo_t* context) const {
        cairo_set_source_rgb(context, double(background >> 16 & 255) / 255, double(background >> 8 & 255) / 255,
                             double(background & 255) / 255);
    }

    void DrawIris(cairo_t* context, double radius) const {
        cairo_rectangle(context, -20, -20, 40, 40);
        // By the even-odd rule the circle, lying inside the rectangle, becomes a hole around the
        // middle of the view. A radius of 0 or less leaves no hole, so everything is covered.
        cairo_arc(context, 0, -5, std::max(radius, 0.0), 0, 2 * pi);
        cairo_set_fill_rule(context, CAIRO_FILL_RULE_EVEN_ODD);
        SetBackground(context);
        cairo_fill(context);
    }

    static void Draw(cairo_t* context, const Layer& layer, double time) {
        const double scale = layer.scale.At(time), alpha = layer.alpha.At(time);
        // Besides saving work, this keeps a scale of 0 from cairo, which would put the context
        // into an error state and drop all later drawing.
        if (scale <= 0 || alpha <= 0) return;
        cairo_save(context);
        // Layers count y upwards and cairo downwards, hence the minus signs. Moving before turning
        // and scaling makes both happen around the layer's own origin.
        cairo_translate(context, layer.x.At(time), -layer.y.At(time) - layer.rise.At(time));
        // Cairo turns clockwise with y downwards, so positive degrees turn a layer
        // counterclockwise.
        cairo_rotate(context, -(layer.turn.At(time) + layer.sway.At(time)) * pi / 180);
        // From here on one unit is one pixel of a picture at its own size.
        cairo_scale(context, scale / Picture::PixelsPerUnit, scale / Picture::PixelsPerUnit);
        for (const Layer::Part& part : layer.parts) {
            const Picture& picture = *part.picture;
            cairo_surface_t* surface = SurfaceOf(picture.image);
            // This is the place of the upper left corner, with the pivot counted from the lower
            // left one. A picture 100 high with pivotY 0 begins at -100 and so stands on its
            // place.
            cairo_set_source_surface(context, surface, part.x * Picture::PixelsPerUnit - picture.pivotX,
                                     -part.y * Picture::PixelsPerUnit + picture.pivotY - picture.image.height);
            // The filter belongs to the source, so it has to be set again for each part.
            cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_GOOD);
            // Alpha applies to each part by itself, so overlapping parts of a faded layer show
            // through each other.
            cairo_paint_with_alpha(context, alpha);
            cairo_surface_destroy(surface);
        }
        cairo_restore(context);
    }
};

/// While some pictures are encoded, the next ones are drawn.
void Encode(const Film& film, const std::string& folder, const std::string& sound) {
    std::map<std::string, FilmFile> files;
    // A FilmFile can be neither copied nor moved, so it is built in its place in the map.
    for (auto& [name, width] : film.widths) files.try_emplace(name, width, film.height, film.rate);
    std::vector<std::future<Image>> drawn;
    constexpr int Ahead = 8;
    // Rounded, because a product such as 2.9999 would otherwise lose a picture.
    const int count = int(std::lround(film.length * film.rate));
    // The first 8 rounds only draw and the last 8 only encode: picture 0 is encoded in round 8,
    // while pictures up to 8 are under way.
    for (int i = 0; i < count + Ahead; ++i) {
        // `i` is copied, as the loop goes on while the picture is drawn.
        if (i < count)
            drawn.push_back(std::async(std::launch::async, [&film, i] { return film.At(double(i) / film.rate); }));
        if (i < Ahead) continue;
        // Waits for the oldest picture, which keeps the order, and moves it out, so that encoded
        // ones do not fill the memory.
        const Image picture = drawn[size_t(i - Ahead)].get();
        std::vector<std::future<void>> encoded;
        for (auto& [name, file] : files) encoded.push_back(std::async(std::launch::async, [&] { file.Add(picture); }));
        // All films must be done with this picture before the next one comes. An exception from
        // Add surfaces here.
        for (auto& each : encoded) each.get();
    }
    for (auto& [name, file] : files) file.Write(folder + "/" + name + ".ogv", sound);
}

}

void MakeFilm(const std::string& text, const std::vector<Picture>& pictures, const std::string& soundFile,
              const std::string& folder) {
    // Comments are allowed in the text. `pictures` must hold every picture that the layers name,
    // as NeedsOfFilm lists them.
    const Film film(ordered_json::parse(text, nullptr, true, true), [&](const std::string& name) -> const Picture& {
        return *std::ranges::find(pictures, name, &Picture::name);
    });
    Encode(film, folder, soundFile);
}

FilmNeeds NeedsOfFilm(const std::string& text) {
    const ordered_json film = ordered_json::parse(text, nullptr, true, true);
    // A set, so that a picture used several times is listed once, and in a fixed order.
    std::set<std::string> pictures;
    for (const ordered_json& layer : film.at("layers"))
        for (const ordered_json& part : layer.value("pictures", ordered_json::array()))
            pictures.insert(part.at(0).get<std::string>());
    return {{pictures.begin(), pictures.end()}, film.value("sound", "")};
}
