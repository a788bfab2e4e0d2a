#include "tools/content/IconSet.h"
#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

void IconSet::ReadOnce() const {
    std::lock_guard lock(reading);
    if (!bodies.empty()) return;
    std::ifstream file(path);
    if (!file) throw std::runtime_error(path + " is missing");
    nlohmann::json set = nlohmann::json::parse(file);
    for (auto& [name, icon] : set["icons"].items()) bodies[name] = std::move(icon["body"].get_ref<std::string&>());
}

static bool IsShape(const pugi::xml_node& node) {
    static const std::string helpers[] = {"defs", "linearGradient", "radialGradient", "clipPath", "mask", "filter"};
    return std::ranges::find(helpers, node.name()) == std::end(helpers);
}

static void Recolour(pugi::xml_node node, const std::map<std::string, std::string>& colours) {
    for (pugi::xml_attribute attribute : node.attributes())
        if (auto found = colours.find(attribute.value()); found != colours.end()) attribute = found->second.c_str();
    for (pugi::xml_node child : node.children()) Recolour(child, colours);
}

static void Clip(pugi::xml_node root, const std::string& path) {
    pugi::xml_node group = root.append_child("g");
    while (root.first_child() != group) group.append_move(root.first_child());
    group.append_attribute("clip-path") = "url(#clip)";
    pugi::xml_node clip = root.prepend_child("clipPath");
    clip.append_attribute("id") = "clip";
    clip.append_child("path").append_attribute("d") = path.c_str();
}

std::string IconSet::Drawing(const std::string& name, const std::vector<int>& shapes,
                             const std::map<std::string, std::string>& colours, const std::string& clip) const {
    ReadOnce();
    auto found = bodies.find(name);
    if (found == bodies.end()) throw std::runtime_error("the icon set has no \"" + name + "\"");
    std::string text = "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
                       "width=\"128\" height=\"128\" viewBox=\"0 0 128 128\">" +
                       found->second + "</svg>";
    if (shapes.empty() && colours.empty() && clip.empty()) return text;

    pugi::xml_document document;
    document.load_string(text.c_str());
    pugi::xml_node root = document.first_child();
    int number = 0;
    for (pugi::xml_node node = root.first_child(), next; node; node = next) {
        next = node.next_sibling();
        if (IsShape(node) && !shapes.empty() && std::ranges::find(shapes, number++) == shapes.end())
            root.remove_child(node);
    }
    Recolour(root, colours);
    if (!clip.empty()) Clip(root, clip);
    std::ostringstream result;
    document.save(result, "", pugi::format_raw);
    return result.str();
}
