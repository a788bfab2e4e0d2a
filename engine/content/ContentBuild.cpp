#include "engine/content/ContentBuild.h"
#include <algorithm>
#include "engine/content/ContentFile.h"
#include "engine/content/Formula.h"
#include "engine/content/NamedNumber.h"
#include "engine/device/json/JsonReader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
std::map<std::string, ContentBuild::Rule, std::less<>>& RulesByName() {
    static std::map<std::string, ContentBuild::Rule, std::less<>> rules{
        {"name", [](Component& component, ContentBuild&) -> Value { return component.Owner().name; }},
        {"unique", [](Component& component, ContentBuild& build) -> Value {
             return NamedNumber(build.file.Name() + ":" + build.PathOf(component.Owner()));
         }}};
    return rules;
}

JsonValue ResultAsJson(const Value& result, const JsonValue& place) {
    if (auto* text = std::get_if<std::string>(&result.content)) return place.With(*text);
    if (auto* vector = std::get_if<Vec2>(&result.content))
        return place.With(JsonValue::List{place.With(double{vector->x}), place.With(double{vector->y})});
    return place.With(result.To<double>());
}
}

bool ContentBuild::AddRule(std::string name, Rule rule) { return RulesByName().emplace(std::move(name), rule).second; }

ContentBuild::Rule ContentBuild::RuleIn(const JsonValue& value) {
    auto* text = value.As<std::string>();
    if (!text || text->size() < 2 || text->front() != '@') return nullptr;
    std::string_view name = std::string_view(*text).substr(1);
    if (LeadingName(name) != name) return nullptr;
    auto rule = RulesByName().find(name);
    if (rule == RulesByName().end()) throw JsonReader::Misfit(value, "there is no rule " + *text);
    return rule->second;
}

std::string ContentBuild::PathOf(const SceneObject& object) const {
    Transform* parent = object.Place().Parent();
    int number = 1;
    for (size_t i = 0; i < (parent ? parent->Children().size() : roots.size()); ++i) {
        const SceneObject& sibling = parent ? parent->Children()[i]->Owner() : *roots[i];
        if (&sibling == &object) break;
        number += sibling.name == object.name;
    }
    std::string name = number == 1 ? object.name : object.name + "#" + std::to_string(number);
    return parent ? PathOf(parent->Owner()) + "/" + name : name;
}

bool ContentBuild::Postpone(Component& component, const std::string& field, const JsonValue& value) {
    if (auto known = waiting.find(&component); known != waiting.end())
        std::erase_if(known->second, [&](const Waiting& each) {
            return each.field == field &&
                   (!value.As<JsonValue::Map>() || each.member.empty() || value.Find(each.member));
        });

    bool namesRule = false;
    auto keep = [&](const std::string& member, const JsonValue& text) {
        Rule rule = RuleIn(text);
        if (!rule) return;
        waiting[&component].push_back({field, member, text, rule});
        namesRule = true;
    };
    keep("", value);
    if (auto* members = value.As<JsonValue::Map>())
        for (auto& [member, text] : *members) keep(member, text);
    return namesRule;
}

void ContentBuild::Settle(Component& component) {
    auto known = waiting.extract(&component);
    if (!known) return;
    for (const Waiting& each : known.mapped()) {
        try {
            JsonValue result = ResultAsJson(each.rule(component, *this), each.text);
            fill(component, each.field,
                 each.member.empty() ? result : result.With(JsonValue::Map{{each.member, result}}));
        } catch (const std::exception& error) {
            file.Report(each.text, error.what());
        }
    }
}

void ContentBuild::SettleAll(SceneObject& object) {
    for (Component* component : object.Components()) Settle(*component);
    for (Transform* child : object.Place().Children()) SettleAll(child->Owner());
}

void ContentBuild::Note(const Object& object, const std::string& field, const JsonValue& value) {
    if (!notesSources) return;
    // Of an object or a component only the place is kept, not all that is written inside it.
    sources[{&object, field}] = field.empty() ? value.With(std::monostate()) : value;
}

std::vector<std::string> ContentBuild::WrittenFields(const Object& object) const {
    std::vector<std::string> fields;
    for (auto each = sources.upper_bound({&object, ""}); each != sources.end() && each->first.first == &object; ++each)
        fields.push_back(each->first.second);
    return fields;
}

const JsonValue& ContentBuild::SourceOf(const Object& object, const std::string& field) const {
    if (auto source = sources.find({&object, field}); source != sources.end()) return source->second;
    if (!field.empty()) return SourceOf(object);
    auto* component = dynamic_cast<const Component*>(&object);
    return component ? SourceOf(component->Owner()) : file.Root();
}

}
