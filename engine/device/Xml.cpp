#include "engine/device/Xml.h"
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include "engine/core/Type.h"
#include "engine/device/json/Json.h"
#include "engine/device/json/JsonReader.h"
#include "engine/device/json/JsonText.h"

namespace engine {

// The tree of a record's JSON and its XML are the same; single values are written alike, but texts without quotes.

namespace {
void WriteNode(pugi::xml_node node, const JsonValue& value) {
    if (auto* map = value.As<JsonValue::Map>()) {
        for (auto& [name, member] : *map) WriteNode(node.append_child(name.c_str()), member);
    } else if (auto* list = value.As<JsonValue::List>()) {
        for (const JsonValue& element : *list) WriteNode(node.append_child("item"), element);
    } else if (auto* text = value.As<std::string>()) {
        node.text().set(text->c_str());
    } else {
        node.text().set(Json::Write(value).c_str());
    }
}

JsonValue ReadNode(pugi::xml_node node, const Storage& storage) {
    if (storage.kind == Kind::Text) return {std::string(node.text().get())};
    if (storage.kind == Kind::Record) {
        JsonValue::Map members;
        for (pugi::xml_node child : node.children())
            if (const FieldInfo* field = storage.type->Field(child.name()))
                members.emplace_back(child.name(), ReadNode(child, *field->storage));
        return {std::move(members)};
    }
    if (node.child("item")) {
        static const Storage number{Kind::Double};  // of a vector or colour
        JsonValue::List elements;
        for (pugi::xml_node child : node.children("item"))
            elements.push_back(ReadNode(child, storage.element ? *storage.element : number));
        return {std::move(elements)};
    }
    if (node.text().empty()) return {};
    return Json::Parse(node.text().get());
}
}

std::string Xml::Write(const void* record, const Type& type) {
    pugi::xml_document document;
    WriteNode(document.append_child(std::string(type.Name()).c_str()),
              Json::Parse(Json::Write(record, {Kind::Record, &type}, false)));
    std::ostringstream text;
    document.save(text, "  ");
    return text.str();
}

void Xml::Read(std::string_view text, void* record, const Type& type) {
    pugi::xml_document document;
    auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result)
        throw std::runtime_error(std::string("XML at ") + std::to_string(result.offset) + ": " + result.description());
    pugi::xml_node root = document.document_element();
    if (root.name() != type.Name())
        throw std::runtime_error("XML holds " + std::string(root.name()) + ", no " + std::string(type.Name()));

    JsonValue value = ReadNode(root, {Kind::Record, &type});
    JsonReader().Read({Kind::Record, &type}, nullptr, value);
    JsonReader().Read({Kind::Record, &type}, record, value);
}

}
