/*
 * Makes a drawing self-contained by copying shared styles and symbols into it. Add parses a file
 * and indexes its elements; Complete follows the references of a drawing through that index until
 * none is open.
 */
#include "tools/content/Symbols.h"
#include <algorithm>
#include <functional>
#include <set>
#include <sstream>
#include <stdexcept>

namespace {

void ParseDrawing(pugi::xml_document& document, const std::string& svg) {
    if (pugi::xml_parse_result result = document.load_string(svg.c_str()); !result)
        throw std::runtime_error("line " +
                                 std::to_string(1 + std::count(svg.begin(), svg.begin() + result.offset, '\n')) + ": " +
                                 result.description());
}

void ForElements(pugi::xml_node node, const std::function<void(pugi::xml_node)>& visit) {
    visit(node);
    for (pugi::xml_node child : node.children())
        if (child.type() == pugi::node_element) ForElements(child, visit);
}

/// Of every url(#id) in the text.
void AddUrlIds(std::string_view text, std::vector<std::string>& ids) {
    for (size_t at = 0; (at = text.find("url(#", at)) != text.npos;) {
        at += 5;
        // Without a closing bracket the rest of the text is taken as the id.
        ids.emplace_back(text.substr(at, text.find(')', at) - at));
    }
}

}

void Symbols::Add(const std::string& svg) {
    // The nodes kept below are mere handles into this document, which the shared pointer keeps
    // alive, also for copies of Symbols.
    ParseDrawing(*files.emplace_back(std::make_shared<pugi::xml_document>()), svg);
    ForElements(files.back()->document_element(), [&](pugi::xml_node node) {
        if (node.name() == std::string_view("style")) styles.push_back(node);
        else if (pugi::xml_attribute id = node.attribute("id")) byId[id.value()] = node;
    });
}

std::string Symbols::Complete(const std::string& svg) const {
    pugi::xml_document document;
    ParseDrawing(document, svg);
    pugi::xml_node definitions = document.document_element().prepend_child("defs");
    // They stand before the drawing's own styles, so at equal weight the drawing's win.
    for (pugi::xml_node style : styles) definitions.append_copy(style);

    std::set<std::string> held;
    std::vector<std::string> wanted;
    auto note = [&](pugi::xml_node node) {
        held.insert(node.attribute("id").value());
        AddUrlIds(node.child_value(), wanted);
        for (pugi::xml_attribute attribute : node.attributes()) {
            if (std::string_view(attribute.name()).ends_with("href") && attribute.value()[0] == '#')
                wanted.push_back(attribute.value() + 1);
            AddUrlIds(attribute.value(), wanted);
        }
    };
    ForElements(document.document_element(), note);
    // If the drawing uses #hat and hat is filled with url(#gold), copying hat puts gold on the
    // list. Copied ids count as held, so symbols that refer to each other do not loop.
    while (!wanted.empty()) {
        const std::string id = std::move(wanted.back());
        wanted.pop_back();
        if (held.contains(id)) continue;
        const auto symbol = byId.find(id);
        if (symbol == byId.end()) throw std::runtime_error("#" + id + " is neither here nor in a symbols.svg");
        ForElements(definitions.append_copy(symbol->second), note);
    }
    std::ostringstream complete;
    document.save(complete, "", pugi::format_raw);
    return complete.str();
}
