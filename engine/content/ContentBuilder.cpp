#include "engine/content/ContentBuilder.h"
#include <algorithm>
#include <charconv>
#include "engine/content/BlueprintParameters.h"
#include "engine/content/ContentBuild.h"
#include "engine/content/NamedNumber.h"
#include "engine/core/BoundCall.h"
#include "engine/core/IWriteHooks.h"
#include "engine/core/Type.h"
#include "engine/physics/LayerMask.h"
#include "engine/physics/Layers.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/LifeCycle.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine {

namespace {
using Misfit = JsonReader::Misfit;

const std::string& TextIn(const JsonValue& value) {
    auto* text = value.As<std::string>();
    if (!text) throw Misfit(value, "is no text");
    return *text;
}

template <class T> const T& ListIn(const JsonValue& value) {
    auto* list = value.As<T>();
    if (!list) throw Misfit(value, std::is_same_v<T, JsonValue::List> ? "is no list" : "is no map");
    return *list;
}

/// "Lid#2" is the second one called "Lid".
int TakeNumber(std::string& name) {
    size_t mark = name.rfind('#');
    int number = 1;
    if (mark == name.npos) return 1;
    const char* end = name.data() + name.size();
    if (std::from_chars(name.data() + mark + 1, end, number).ptr != end || number < 1) return 1;
    name.resize(mark);
    return number;
}

/// The parameters and shorthands of a blueprint, and of those that it is built on.
class BlueprintWords {
public:
    explicit BlueprintWords(const JsonValue* name) {
        while (name && name->As<std::string>() && ContentFile::Exists(*name->As<std::string>())) {
            auto file = ContentFile::Read(*name->As<std::string>());
            if (std::ranges::count(files, file)) break;  // a circle, which is reported when it is built
            files.push_back(file);
            name = file->Root().Find("blueprint");
        }
    }

    const JsonValue* Find(const char* kind, const std::string& word) const {
        for (auto& file : files)
            if (const JsonValue* declared = file->Root().Find(kind))
                if (const JsonValue* found = declared->Find(word)) return found;
        return nullptr;
    }

private:
    std::vector<std::shared_ptr<const ContentFile>> files;
};
}

ContentBuilder::ContentBuilder(std::shared_ptr<ContentBuild> build) : file(build->file), build(std::move(build)) {}

const Type& TypeNamed(const JsonValue& value, std::string_view name) {
    static const auto byShortName = [] {
        std::unordered_multimap<std::string_view, const Type*> types;
        for (const Type* type : Type::All()) types.emplace(type->Name(), type);
        return types;
    }();
    if (const Type* type = Type::Find(name)) return *type;
    auto [first, last] = byShortName.equal_range(name);
    if (first == last) throw Misfit(value, "there is no type " + std::string(name));
    if (auto other = std::next(first); other != last)
        throw Misfit(value,
                     std::string(name) + " may be " + first->second->fullName + " or " + other->second->fullName);
    return *first->second;
}

SceneObject* FindBelow(SceneObject& object, std::string_view path) {
    for (Transform* child : object.Place().Children()) {
        std::string_view name = child->Owner().name;
        if (path == name) return &child->Owner();
        if (path.size() > name.size() && path.starts_with(name) && path[name.size()] == '/')
            if (SceneObject* found = FindBelow(child->Owner(), path.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

Object* PartOf(Object& object, const Type& type, int number) {
    if (number == 1 && Cast(&object, type)) return &object;
    auto* whole = dynamic_cast<SceneObject*>(&object);
    if (!whole) return nullptr;
    for (Component* component : whole->Components())
        if (Cast(component, type) && --number == 0) return component;
    return nullptr;
}

const std::vector<SceneObject*>& ContentBuilder::Create(SceneObject* parent) {
    if (!build) build = std::make_shared<ContentBuild>(file);
    auto create = [&](const JsonValue& node, bool isRoot) {
        Try(node, [&] { roots.push_back(CreateObject(node, parent, isRoot)); });
    };
    if (auto* list = file.Root().As<JsonValue::List>()) {
        for (const JsonValue& node : *list) create(node, false);
    } else if (file.Root().Find("parameters")) {
        expanded = BlueprintParameters(file, arguments).Expand(file.Root());
        create(expanded, true);
    } else {
        create(file.Root(), true);
    }
    return roots;
}

Asset* ContentBuilder::CreateAsset() {
    Asset* asset = nullptr;
    Try(file.Root(), [&] {
        const JsonValue* name = file.Root().Find("type");
        if (!name) throw Misfit(file.Root(), "has neither \"type\" nor \"start\" or \"default\" beside its states");
        asset = &Assets::Create(TypeNamed(*name, TextIn(*name)));
    });
    if (asset) unfilled.emplace_back(asset, &file.Root());
    return asset;
}

SceneObject* ContentBuilder::CreateObject(const JsonValue& node, SceneObject* parent, bool isRoot) {
    auto& members = ListIn<JsonValue::Map>(node);
    const JsonValue* blueprint = node.Find("blueprint");
    BlueprintWords words(blueprint);
    SceneObject* object = nullptr;
    if (blueprint) {
        JsonValue::Map given = isRoot ? arguments : JsonValue::Map();  // the first of a name counts
        for (const Member& member : members)
            if (words.Find("parameters", member.first)) given.push_back(member);
        object = UseBlueprint(*blueprint, parent, std::move(given));
    } else {
        object = &LifeCycle::CreateLoose("", parent);
        if (!node.Find("name")) file.Report(node, "has no name");
    }
    build->Note(*object, "", node);

    for (const Member& member : members) {
        auto& [name, value] = member;
        bool isDeclaration = isRoot && (name == "parameters" || name == "shorthands");
        if (name == "blueprint" || isDeclaration || words.Find("parameters", name)) continue;
        Try(value, [&] {
            if (name == "set" && blueprint) {
                for (auto& [key, setting] : ListIn<JsonValue::Map>(value)) AddSetting({*object, key, setting});
            } else if (const JsonValue* key = words.Find("shorthands", name)) {
                AddSetting({*object, TextIn(*key), value});
            } else if (!SetOnObject(*object, name, value)) {
                throw Misfit(value, "an object has no " + name);
            }
        });
    }
    return object;
}

SceneObject* ContentBuilder::UseBlueprint(const JsonValue& value, SceneObject* parent, JsonValue::Map arguments) {
    const std::string& name = TextIn(value);
    for (const ContentBuilder* above = this; above; above = above->user)
        if (above->file.Name() == name) throw Misfit(value, "the blueprint " + name + " contains itself");
    auto blueprint = ContentFile::Read(name);
    if (blueprint->GetKind() != ContentFile::Kind::Blueprint) throw Misfit(value, name + " is no blueprint");
    build->fingerprint = build->fingerprint * 31 + blueprint->Fingerprint();
    if (build->notesSources) build->blueprints.insert(name);
    ContentBuilder builder(*blueprint);
    builder.user = this;
    builder.build = build;
    builder.arguments = std::move(arguments);
    auto& made = builder.Create(parent);
    if (made.empty()) throw Misfit(value, "the blueprint " + name + " is damaged");
    builder.Fill();
    return made.front();
}

void ContentBuilder::CreateComponents(SceneObject& object, const JsonValue& list) {
    std::vector<std::pair<const Type*, const JsonValue*>> listed;
    for (const JsonValue& node : ListIn<JsonValue::List>(list)) {
        Try(node, [&] {
            const JsonValue* name = node.Find("type");
            if (!name) throw Misfit(node, "has no type");
            const Type& type = TypeNamed(*name, TextIn(*name));
            if (!type.create || !type.Is(TypeOf<Component>()) || type.Is(TypeOf<Transform>()))
                throw Misfit(*name, type.fullName + " is no component to add");
            listed.emplace_back(&type, &node);
        });
    }
    for (size_t i = 0; i < listed.size(); ++i) {
        auto follows = [&](const Type& type) {
            for (size_t later = i + 1; later < listed.size(); ++later)
                if (listed[later].first->Is(type)) return true;
            return false;
        };
        for (const Type* by = listed[i].first; by; by = by->base)
            for (const Type* required : by->required)
                if (!PartOf(object, *required) && !follows(*required)) object.Add(*required);
        unfilled.emplace_back(&LifeCycle::AddAsleep(object, *listed[i].first), listed[i].second);
        build->Note(*unfilled.back().first, "", *listed[i].second);
    }
}

bool ContentBuilder::SetOnObject(SceneObject& object, const std::string& name, const JsonValue& value) {
    Transform& place = object.Place();
    auto read = [&]<class T>(T present) {
        Read(StorageOf<T>(), &present, value);
        return present;
    };
    if (name == "components") {
        CreateComponents(object, value);
    } else if (name == "children") {
        for (const JsonValue& child : ListIn<JsonValue::List>(value)) Try(child, [&] { CreateObject(child, &object); });
    } else if (name == "name") object.name = TextIn(value);
    else if (name == "active") object.SetActive(read(true));
    else if (name == "position") place.SetPosition(read(place.Position()));
    else if (name == "scale") place.SetScale(read(place.Scale()));
    else if (name == "rotation")
        place.SetAngles(value.As<JsonValue::List>() ? read(place.Angles()) : Vec3(0, 0, read(0.0f)));
    else if (name == "tag") object.tag = TextIn(value);
    else if (name == "static") object.isStatic = read(false);
    else if (name == "hideFlags") object.hideFlags = read(0);
    else if (name == "layer") {
        int number = value.As<std::string>() ? Layers::Number(TextIn(value)) : read(0);
        if (number < 0 || number > 31) throw Misfit(value, "there is no such layer");
        object.SetLayer(number);
    } else {
        return false;
    }
    return true;
}

void ContentBuilder::Fill() {
    for (auto [object, node] : unfilled) {
        for (auto& [name, value] : ListIn<JsonValue::Map>(*node))
            if (name != "type") Try(value, [&] { FillMember(*object, name, value); });
        const Type& type = TypeOf(*object);
        if (type.hooks) Try(*node, [&] { type.hooks(object)->AfterRead(); });
    }
    for (const Setting& setting : settings) Try(setting.value, [&] { Set(setting); });
    if (user || !build) return;

    build->roots = roots;
    build->fill = std::bind_front(&ContentBuilder::ChangeMember, this);
    for (SceneObject* root : roots) build->SettleAll(*root);
    build->fill = nullptr;
}

void ContentBuilder::FillMember(Object& owner, const std::string& name, const JsonValue& value) {
    const Type& type = TypeOf(owner);
    auto* component = dynamic_cast<Component*>(&owner);
    if (build && !build->fill) build->Note(owner, name, value);
    if (const FieldInfo* field = type.Field(name)) {
        if (build && component && build->Postpone(*component, name, value)) {
            if (!value.As<JsonValue::Map>()) return;
            JsonValue::Map plain = *value.As<JsonValue::Map>();
            std::erase_if(plain, [](const Member& member) { return ContentBuild::RuleIn(member.second); });
            JsonValue record = value.With(std::move(plain));
            Try(record, [&] { field->Write(&owner, [&](void* at) { Read(*field->storage, at, record); }); });
            return;
        }
        Read(*field->storage, nullptr, value);
        field->Write(&owner, [&](void* at) { Read(*field->storage, at, value); });
    } else if (const EventInfo* event = type.Event(name)) {
        ReadBound(event->Bound(&owner), value);
    } else if (component && name == "enabled") {
        bool enabled = true;
        Read(StorageOf<bool>(), &enabled, value);
        component->SetEnabled(enabled);
    } else {
        throw Misfit(value, std::string(type.Name()) + " has no " + name);
    }
}

/// Keys of objects are set at once, fields when all objects are there.
void ContentBuilder::AddSetting(const Setting& setting) {
    if (setting.key.find('.') != std::string::npos) settings.push_back(setting);
    else Try(setting.value, [&] { Set(setting); });
}

/// "Type.field" for the blueprint's root, "Lid:Type.field" for what lies below; without type a key of the object.
void ContentBuilder::Set(const Setting& setting) {
    const std::string& key = setting.key;
    const JsonValue& value = setting.value;
    size_t colon = key.rfind(':');
    std::string name = key.substr(colon == key.npos ? 0 : colon + 1);
    SceneObject* object =
        colon == key.npos ? &setting.root : FindBelow(setting.root, std::string_view(key).substr(0, colon));
    if (!object) throw Misfit(value, "the blueprint has no " + key.substr(0, colon));

    size_t dot = name.rfind('.');
    if (dot == name.npos) {
        if (!SetOnObject(*object, name, value)) throw Misfit(value, "an object has no " + name);
        return;
    }
    std::string typeName = name.substr(0, dot);
    int number = TakeNumber(typeName);
    Object* owner = PartOf(*object, TypeNamed(value, typeName), number);
    if (!owner) throw Misfit(value, object->name + " has no " + typeName);
    ChangeMember(*owner, name.substr(dot + 1), value);
}

void ContentBuilder::ChangeMember(Object& owner, const std::string& name, const JsonValue& value) {
    const Type& type = TypeOf(owner);
    if (type.hooks) type.hooks(&owner)->BeforeWrite();
    FillMember(owner, name, value);
    if (type.hooks) type.hooks(&owner)->AfterRead();
}

/// A list that replaces a blueprint's must not lose its calls by oversight: it names them too, or begins with
/// "instead".
void ContentBuilder::ReadBound(SharedList<BoundCall>& calls, const JsonValue& value) {
    std::vector<BoundCall> read;
    bool replacesAll = false;
    for (const JsonValue& call : ListIn<JsonValue::List>(value)) {
        if (auto* word = call.As<std::string>(); word && *word == "instead") replacesAll = true;
        else Try(call, [&] { read.push_back(ReadCall(call)); });
    }
    for (const BoundCall& old : calls.Change()) {
        auto isOld = [&](const BoundCall& call) {
            return call.on == old.on && call.method == old.method && call.with == old.with;
        };
        if (!replacesAll && std::ranges::none_of(read, isOld))
            file.Report(value, "drops the call of " + old.method + "; name it too, or begin the list with \"instead\"");
    }
    calls.Change() = std::move(read);
}

BoundCall ContentBuilder::ReadCall(const JsonValue& value) {
    for (auto& [name, member] : ListIn<JsonValue::Map>(value))
        if (name != "on" && name != "call" && name != "with") throw Misfit(member, "a call has no " + name);
    const JsonValue *on = value.Find("on"), *call = value.Find("call"), *with = value.Find("with");
    if (!on || !call) throw Misfit(value, "wants \"on\" and \"call\"");

    const std::string& path = TextIn(*call);
    size_t dot = path.rfind('.');
    if (dot == path.npos) throw Misfit(*call, "wants \"Type.Method\"");
    Object* target = Find(TypeNamed(*call, path.substr(0, dot)), *on);
    BoundCall bound{target, path.substr(dot + 1), {}};
    if (!TypeOf(*target).Method(bound.method)) throw Misfit(*call, "there is no method " + path);
    if (!with) return bound;

    std::string reason = "takes no single value";
    for (const Type* type = &TypeOf(*target); type; type = type->base)
        for (const MethodInfo& method : type->methods) {
            if (method.name != bound.method || method.parameters.size() != 1) continue;
            try {
                bound.with = ReadArgument(method.parameters[0], *with);
                return bound;
            } catch (const std::exception& misfit) {
                reason = misfit.what();
            }
        }
    throw Misfit(*with, path + ": " + reason);
}

Value ContentBuilder::ReadArgument(const Storage* parameter, const JsonValue& value) {
    auto read = [&]<class T>(T result) -> Value {
        Read(*parameter, &result, value);
        return result;
    };
    if (!parameter) throw Misfit(value, "takes what no file can name");
    switch (parameter->kind) {
    case Kind::Bool: return read(false);
    case Kind::Text: return read(std::string());
    case Kind::Vec2: return read(Vec2());
    case Kind::Vec3: return read(Vec3());
    case Kind::Color: return read(Color());
    case Kind::Reference: return Find(*parameter->type, value);
    default: {
        if (parameter->type && value.As<std::string>()) {
            Read(*parameter, nullptr, value);  // an enumeration takes its names
            return TextIn(value);
        }
        if (parameter->kind == Kind::Int32 && value.As<std::string>()) return read(0);
        double number = 0;
        Read(*parameter, nullptr, value);
        Read({Kind::Double}, &number, value);
        return number;
    }
    }
}

void ContentBuilder::ReadInt32(const Storage& storage, void* at, const JsonValue& value) {
    auto* text = value.As<std::string>();
    if (!text || !text->starts_with('#') || storage.type) return JsonReader::ReadInt32(storage, at, value);
    if (at) *static_cast<int32_t*>(at) = NamedNumber(std::string_view(*text).substr(1));
}

void ContentBuilder::ReadReference(const Storage& storage, void* at, const JsonValue& value) {
    bool isNone = value.IsNull() || (value.As<std::string>() && value.As<std::string>()->empty());
    Object* target = isNone ? nullptr : Find(*storage.type, value);
    if (at) storage.point(at, target);
}

void ContentBuilder::ReadRecord(const Type& type, void* at, const JsonValue& value) {
    if (&type != &TypeOf<LayerMask>() || !value.As<JsonValue::List>()) return JsonReader::ReadRecord(type, at, value);
    auto& names = *value.As<JsonValue::List>();
    bool isExcept = !names.empty() && TextIn(names[0]).starts_with('!');
    LayerMask mask;
    for (const JsonValue& name : names) {
        int number = Layers::Number(std::string_view(TextIn(name)).substr(isExcept));
        if (number < 0) throw Misfit(name, "there is no such layer");
        mask = mask | LayerMask::Of(number);
    }
    if (isExcept) mask = ~mask;
    if (at) *static_cast<LayerMask*>(at) = mask;
}

void ContentBuilder::UnknownMember(const Type& type, const std::string& name, const JsonValue& value) {
    throw Misfit(value, std::string(type.Name()) + " has no " + name);
}

/// In the file's own tree, then among assets and blueprints.
Object* ContentBuilder::Find(const Type& type, const JsonValue& value) {
    const std::string& name = TextIn(value);
    if (!type.Is(TypeOf<Asset>())) {
        std::string path = name;
        int number = 1;
        SceneObject* object = FindObject(path, value);
        if (!object) {
            number = TakeNumber(path);
            object = FindObject(path, value);
        }
        if (object) {
            if (Object* part = PartOf(*object, type, number)) return part;
            throw Misfit(value, name + " has no " + std::string(type.Name()));
        }
    }
    if (Object* asset = Assets::Load(name, type)) return asset;
    throw Misfit(value, "there is no " + std::string(type.Name()) + " \"" + name + "\"");
}

/// Whole paths are compared, because names may contain "/".
SceneObject* ContentBuilder::FindObject(const std::string& path, const JsonValue& value) {
    if (byPath.empty()) {
        auto note = [&](auto& note, SceneObject& object, const std::string& path) -> void {
            byPath[path].push_back(&object);
            for (Transform* child : object.Place().Children())
                note(note, child->Owner(), path + "/" + child->Owner().name);
        };
        for (SceneObject* root : roots) note(note, *root, root->name);
    }
    auto found = byPath.find(path);
    if (found == byPath.end()) return nullptr;
    if (found->second.size() > 1) throw Misfit(value, "two objects have the path " + path);
    return found->second.front();
}

}
