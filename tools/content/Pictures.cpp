#include "tools/content/Pictures.h"
#include <cmath>
#include <filesystem>
#include <functional>
#include <future>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include "tools/content/IconSet.h"
#include "tools/content/Svg.h"
#include "tools/content/WholeFile.h"

using nlohmann::json;
namespace fs = std::filesystem;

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
static Picture DrawOwn(const fs::path& path, const IconSet& icons) {
    std::string svg = ReadFile(path);
    Svg::Area area = Svg::AreaOf(svg);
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
    return {path.stem(), Svg::Draw(svg, area, int(std::lround(area.width)), int(std::lround(area.height))),
            x * area.width, y * area.height};
}

/// What the icon really covers is stretched to the size asked for. Parts of an icon keep their place in it:
/// they all have the same pivot.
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
    int width = int(std::lround(size[0] * Pictures::PixelsPerUnit)),
        height = int(std::lround(size[1] * Pictures::PixelsPerUnit));
    Image image = Svg::Draw(icons.Drawing(icon, shapes, colours, clip), area, width, height);
    Picture picture{name, {}, pivot[0] * width, pivot[1] * height};
    if (shapes.empty() && clip.empty()) {
        picture.image = std::move(image);
        return picture;
    }
    Image::Area part = image.Ink();
    if (part.width == 0) throw std::runtime_error("nothing is left of the icon");
    picture.image = image.Cut(part);
    picture.pivotX -= part.x;
    picture.pivotY -= height - part.y - part.height;
    return picture;
}

Pictures::Pictures(const std::string& folder, const std::string& iconSet, std::vector<std::string>& mistakes) {
    struct Order {
        std::string page, place;
        std::function<Picture()> draw;
    };
    std::vector<Order> orders;
    IconSet icons(iconSet);
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".svg")
            orders.push_back({entry.path().parent_path().filename(), entry.path(),
                              [&icons, path = entry.path()] { return DrawOwn(path, icons); }});
    std::string list = folder + "/icons.json";
    json wanted = fs::exists(list) ? json::parse(ReadFile(list), nullptr, true, true) : json::object();
    for (auto& [page, entries] : wanted.items())
        for (auto& [name, entry] : entries.items())
            orders.push_back(
                {page, list + ": " + name, [&icons, name, &entry] { return DrawIcon(name, entry, icons); }});
    std::ranges::sort(orders, {}, &Order::place);

    std::vector<std::future<Picture>> drawn;
    for (Order& order : orders) drawn.push_back(std::async(std::launch::async, order.draw));
    std::set<std::string> names;
    for (size_t i = 0; i < orders.size(); ++i) {
        try {
            Picture picture = drawn[i].get();
            if (!names.insert(picture.name).second) throw std::runtime_error("another picture has this name");
            pages[orders[i].page].push_back(std::move(picture));
        } catch (const std::exception& error) {
            mistakes.push_back(orders[i].place + ": " + error.what());
        }
    }
}
