#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>
#include "engine/core/Value.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/fwd.h"

namespace engine {

class ContentFile;

/// What one content file and all the blueprints in it share while they are built: the values that can only be
/// worked out when every object stands in its place, and where in the files everything was written.
class ContentBuild {
public:
    /// Works out the value that content asks for by "@name": a number, a text or a Vec2. May throw.
    using Rule = Value (*)(Component& component, ContentBuild& build);
    static bool AddRule(std::string name, Rule rule);  // for static initialisers

    const ContentFile& file;
    std::vector<SceneObject*> roots;
    size_t fingerprint = 0;  // of the texts of all blueprints that were used so far

    explicit ContentBuild(const ContentFile& file, bool notesSources = false)
        : file(file), notesSources(notesSources) {}

    /// "Kitchen/Saved/Apple#2", where the number tells siblings of one name apart.
    std::string PathOf(const SceneObject& object) const;

    /// Applies the rules that this component still waits for: for a rule that builds on their results.
    void Settle(Component& component);

    // These three need `notesSources`.
    const std::set<std::string>& Blueprints() const { return blueprints; }  // that were used, at any depth
    std::vector<std::string> WrittenFields(const Object& object) const;     // and events
    /// Where a field or event was last written, or else the component or its object.
    const JsonValue& SourceOf(const Object& object, const std::string& field = "") const;

private:
    struct Waiting {
        std::string field, member;  // the member of a record, or empty for the whole field
        JsonValue text;
        Rule rule;
    };

    bool notesSources;
    std::map<std::pair<const Object*, std::string>, JsonValue> sources;
    std::set<std::string> blueprints;
    std::unordered_map<Component*, std::vector<Waiting>> waiting;
    std::function<void(Component&, const std::string& field, const JsonValue&)> fill;

    void Note(const Object& object, const std::string& field, const JsonValue& value);
    /// Keeps the rules that the value names, and forgets those that it replaces. True when it names any.
    bool Postpone(Component& component, const std::string& field, const JsonValue& value);
    void SettleAll(SceneObject& object);
    static Rule RuleIn(const JsonValue& value);  // null for a plain value

    friend class ContentBuilder;
};

}
