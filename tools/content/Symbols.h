#pragma once
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

/// The styles, symbols and gradients of the files `symbols.svg` in a drawing's folder and above it.
class Symbols {
public:
    /// What is added later wins.
    void Add(const std::string& svg);
    /// The drawing with all styles and with those symbols that it refers to and does not hold itself. Other symbols
    /// stay out, so that a change to them redraws nothing. Throws when a reference leads nowhere.
    std::string Complete(const std::string& svg) const;

private:
    std::vector<std::shared_ptr<pugi::xml_document>> files;
    std::vector<pugi::xml_node> styles;
    std::map<std::string, pugi::xml_node> byId;
};
