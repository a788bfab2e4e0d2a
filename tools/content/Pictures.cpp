#include "tools/content/Pictures.h"
#include <cmath>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include "tools/content/IconSet.h"
#include "tools/content/Sources.h"
#include "tools/content/Svg.h"

using nlohmann::json;

static void CheckSize(double width, double height) {
    if (std::min(width, height) < 1 || std::max(width, height) > Picture::LargestSide)
        throw std::runtime_error("a side must have 1 to " + std::to_string(Picture::LargestSide) + " pixels");
}

/// A drawing of ours may hold icons of the set, recoloured by pairs of colours:
/// <icon name="castle" x="10" y="20" width="300" height="300" colours="#aca299 #c9b6f2"/>
static void InsertIcons(pugi::xml_node node, const IconSet& icons) {
    for (pugi::xml_node child = node.first_child(), next; child; child = next) {
        next = child.next_sibling();
        InsertIcons(child, icons);
        if (child.name() != std::string_view("icon")) continue;
        std::map<std::string, std::string> colours;
        std::istringstream pairs(child.attribute("colours").as_string());
        for (std::string from, to; pairs >> from >> to;) colours[from] = to;
        pugi::xml_document icon;
        icon.load_string(icons.Drawing(child.attribute("name").as_string(), {}, colours).c_str());
        pugi::xml_node drawing = node.insert_copy_before(icon.document_element(), child);
        for (const char* name : {"x", "y", "width", "height"}) {
            drawing.remove_attribute(name);
            drawing.append_attribute(name) = child.attribute(name).as_string();
        }
        node.remove_child(child);
    }
}

/// A drawing of ours says its size in pixels; things stand on their feet unless it names another pivot,
/// as shares of its width and height: data-pivot="0.5 0.5".
static Picture DrawOwn(const std::string& name, std::string svg, const IconSet& icons) {
    Svg::Area area = Svg::AreaOf(svg);
    CheckSize(area.width, area.height);
    pugi::xml_document document;
    document.load_string(svg.c_str());
    if (svg.find("<icon ") != svg.npos) {
        InsertIcons(document.document_element(), icons);
        std::ostringstream complete;
        document.save(complete, "", pugi::format_raw);
        svg = complete.str();
    }
    std::istringstream pivot(document.document_element().attribute("data-pivot").as_string("0.5 0"));
    double x = 0, y = 0;
    if (!(pivot >> x >> y)) throw std::runtime_error("data-pivot wants two numbers");
    return {name, Svg::Draw(svg, area, int(std::lround(area.width)), int(std::lround(area.height))), x * area.width,
            y * area.height};
}

/// What the icon really covers is stretched to the size asked for. Shapes taken out of an icon keep their place in it:
/// they all have the same pivot. What is left within a clip, such as bitten food, has its own, and so stays in the hand
/// that holds it, and stands on the table when its stick is gone.
static Picture DrawIcon(const std::string& name, const json& entry, const IconSet& icons) {
    constexpr int Fine = 8;  // the icon is measured this much larger than it is
    static const std::set<std::string> known{"icon", "size", "pivot", "shapes", "colours", "clip"};
    for (auto& [key, value] : entry.items())
        if (!known.contains(key)) throw std::runtime_error("unknown key \"" + key + "\"");
    auto icon = entry.at("icon").get<std::string>();
    auto size = entry.at("size").get<std::vector<double>>();
    auto pivot = entry.value("pivot", std::vector<double>{0.5, 0});
    if (size.size() != 2 || pivot.size() != 2) throw std::runtime_error("size and pivot want two numbers");
    auto shapes = entry.value("shapes", std::vector<int>{});
    auto colours = entry.value("colours", std::map<std::string, std::string>{});
    auto clip = entry.value("clip", std::string());

    std::string whole = icons.Drawing(icon);
    Svg::Area canvas = Svg::AreaOf(whole);
    Image::Area ink = Svg::Draw(whole, canvas, int(canvas.width) * Fine, int(canvas.height) * Fine).Ink();
    Svg::Area area{double(ink.x) / Fine, double(ink.y) / Fine, double(ink.width) / Fine, double(ink.height) / Fine};
    int width = int(std::lround(size[0] * Picture::PixelsPerUnit)),
        height = int(std::lround(size[1] * Picture::PixelsPerUnit));
    CheckSize(width, height);
    Image image = Svg::Draw(icons.Drawing(icon, shapes, colours, clip), area, width, height);
    Picture picture{name, {}, pivot[0] * width, pivot[1] * height};
    if (shapes.empty() && clip.empty()) {
        picture.image = std::move(image);
        return picture;
    }
    Image::Area part = image.Ink();
    if (part.width == 0) throw std::runtime_error("nothing is left of the icon");
    picture.image = image.Cut(part);
    if (!clip.empty()) return {name, std::move(picture.image), pivot[0] * part.width, pivot[1] * part.height};
    picture.pivotX -= part.x;
    picture.pivotY -= height - part.y - part.height;
    return picture;
}

std::vector<Picture> DrawPictures(const std::vector<const PictureSource*>& sources, const IconSet& icons) {
    std::vector<Picture> pictures;
    std::string mistakes;
    for (const PictureSource* source : sources) {
        try {
            pictures.push_back(source->isIcon ? DrawIcon(source->name, json::parse(source->text), icons)
                                              : DrawOwn(source->name, source->text, icons));
        } catch (const std::exception& error) {
            mistakes += (mistakes.empty() ? "" : "\n") + source->place + ": " + error.what();
        }
    }
    if (!mistakes.empty()) throw std::runtime_error(mistakes);
    return pictures;
}
