#include "game/serialization/SaveFormat.h"
#include <algorithm>
#include <sstream>
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "game/serialization/field/ClassDataSerializer.h"
#include "game/serialization/field/USerializer.h"
#include "game/serialization/graph/ComponentMembers.h"
#include "game/serialization/graph/ObjectSerializer.h"
#include "game/serialization/graph/SerializationDatas.h"

static const Storage& Innermost(const Storage& storage) {
    return storage.element ? Innermost(*storage.element) : storage;
}

static std::string KeyOf(const Type& type) { return type.module + " " + type.fullName; }

static bool IsSavedObject(const Type& type) {
    bool isStorable = type.Is(TypeOf<Component>()) || type.Is(TypeOf<Asset>()) || type.Is(TypeOf<SceneObject>());
    return isStorable && type.create && !type.neverSaved;
}

SaveFormat::SaveFormat(std::string_view onlyModule) {
    tools.InitializeSerializer();
    for (const Type* type : Type::All()) {
        if (type->module == "std") continue;  // pairs, whose names are the compiler's
        if (!onlyModule.empty() && type->module != onlyModule) continue;
        bool isValue =
            !type->Is(TypeOf<Object>()) && !type->neverSaved && !(type->fields.empty() && type->choices.empty());
        if (isValue || IsSavedObject(*type)) Add(*type);
        if (IsSavedObject(*type) && FieldsOf(*type) && !ComponentMembers::Find(*type)) CheckFields(*type);
    }
}

/// Null for objects that have a stored form of their own, like pictures and transforms.
const FieldsSerializer* SaveFormat::FieldsOf(const Type& type) { return tools.Datas().GetSerializer(type)->Fields(); }

void SaveFormat::Add(const Type& type) {
    if (!added.insert(&type).second) return;
    Words &own = declared[KeyOf(type)], &all = readable[KeyOf(type)];
    if (IsSavedObject(type) && !FieldsOf(type)) return;
    if (IsSavedObject(type) && ComponentMembers::Find(type)) return AddNumbers(type, *FieldsOf(type));

    for (const Type::Choice& choice : type.choices) own.insert(choice.name + "=" + std::to_string(choice.value));
    for (const EventInfo& event : type.events) own.insert(event.name + "()");
    for (const FieldInfo& field : type.fields) {
        std::string kind = KindOf(*field.storage);
        if (kind.empty()) continue;
        own.insert(field.name + ":" + kind);
        for (const std::string& former : field.formerNames) all.insert(former + ":" + kind);
    }
    if (type.base && type.base != &TypeOf<Object>() && type.base != &TypeOf<Asset>()) {
        Add(*type.base);
        const Words& inherited = readable[KeyOf(*type.base)];
        all.insert(inherited.begin(), inherited.end());
        own.insert("<" + type.base->fullName + ">");
    }
    all.insert(own.begin(), own.end());
}

/// For types whose members are listed by hand, under numbers.
void SaveFormat::AddNumbers(const Type& type, const FieldsSerializer& fields) {
    for (const auto& member : fields.Members())
        for (Lines* lines : {&declared, &readable})
            (*lines)[KeyOf(type)].insert(std::to_string(member.hash) + ":" + std::to_string(member.dataType));
}

/// "6" is an int32, "14/6" a list of them. Empty for what is not stored.
std::string SaveFormat::KindOf(const Storage& storage) {
    DataSerializer* values = tools.Serializer().TryGetDataSerializer(storage);
    if (!values) return {};
    if (auto* record = dynamic_cast<ClassDataSerializer*>(values); record && record->IsListedByHand())
        AddNumbers(*storage.type, record->Fields());
    std::string kind = std::to_string(values->GetDataType());
    if (!storage.element) return kind;
    bool isListOfElements =
        storage.kind == Kind::List ||
        tools.Serializer().TryGetDataSerializer(*storage.element)->GetDataType() != values->GetDataType();
    return isListOfElements ? kind + "/" + KindOf(*storage.element) : KindOf(*storage.element);
}

void SaveFormat::CheckFields(const Type& type) {
    if (!checked.insert(&type).second) return;
    if (type.base) CheckFields(*type.base);
    for (const FieldInfo& field : type.fields) {
        const Storage& value = Innermost(*field.storage);
        if (value.type && value.type->neverSaved) continue;  // left out on purpose
        if (KindOf(*field.storage).empty())
            unsaved.insert(type.fullName + "." + field.name + " is described, but saves cannot hold " +
                           (value.type ? value.type->cppName + ": describe and register that type" : "its type"));
        else if (value.kind == Kind::Record) CheckFields(*value.type);
    }
}

/// A merge may leave several lines for one type.
SaveFormat::Lines SaveFormat::Parse(std::string_view text) {
    Lines lines;
    std::istringstream file{std::string(text)};
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string module, name;
        if (line.starts_with('#') || !(words >> module >> name)) continue;
        Words& known = lines[module + " " + name];
        for (std::string word; words >> word;) known.insert(word);
    }
    return lines;
}

bool SaveFormat::IsReadable(const std::string& type, const std::string& word) const {
    return readable.at(type).contains(word);
}

std::vector<std::string> SaveFormat::Lost(std::string_view noted) const {
    std::vector<std::string> mistakes;
    for (const auto& [type, words] : Parse(noted)) {
        if (!readable.contains(type)) {
            mistakes.push_back("Saves hold \"" + type + "\", which is gone, renamed or no longer saved.");
            continue;
        }
        for (const std::string& word : words)
            if (!IsReadable(type, word))
                mistakes.push_back("Saves hold " + word + " of \"" + type +
                                   "\", which is gone or has another name or kind.");
    }
    return mistakes;
}

std::vector<std::string> SaveFormat::NotNoted(std::string_view noted) const {
    std::vector<std::string> mistakes;
    const Lines lines = Parse(noted);
    for (const auto& [type, words] : declared) {
        auto line = lines.find(type);
        if (line == lines.end() || !std::ranges::includes(line->second, words))
            mistakes.push_back("\"" + type + "\" is saved and not noted in full.");
    }
    return mistakes;
}

std::string SaveFormat::Note(std::string_view noted, LostWords lost) const {
    Lines lines = declared;
    for (const auto& [type, words] : Parse(noted)) {
        if (lost == LostWords::GiveUp && !readable.contains(type)) continue;
        Words& kept = lines[type];
        for (const std::string& word : words)
            if (lost == LostWords::Keep || IsReadable(type, word)) kept.insert(word);
    }
    std::string text;
    std::istringstream file{std::string(noted)};
    for (std::string line; std::getline(file, line);)
        if (line.starts_with('#')) text += line + "\n";
    for (const auto& [type, words] : lines) {
        text += type;
        for (const std::string& word : words) text += " " + word;
        text += "\n";
    }
    return text;
}
