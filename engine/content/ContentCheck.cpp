#include "engine/content/ContentCheck.h"
#include <algorithm>
#include <cstdio>
#include <map>
#include <set>
#include <utility>
#include "engine/content/ContentBuild.h"
#include "engine/content/ContentBuilder.h"
#include "engine/content/ContentFile.h"
#include "engine/core/BoundCall.h"
#include "engine/core/Errors.h"
#include "engine/core/Log.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Assets.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Stages.h"
#include "engine/scene/Transform.h"
#include "engine/scene/frame/StartUpLists.h"

namespace engine {

struct ContentCheck::Memory {
    std::set<std::string> builtFiles;
    std::set<const Type*> usedClasses;
    std::map<const Type*, std::vector<Object*>> components;  // of the current file, under their class and its bases
};

namespace {
struct RegisteredChecks {
    std::multimap<const Type*, std::function<void(void*, ContentCheck&)>> byType;
    std::vector<void (*)(ContentCheck&)> atEnd;

    static RegisteredChecks& Get() {
        static RegisteredChecks checks;
        return checks;
    }
};

/// What is logged while content is built is a mistake in the content: unknown names, lost pictures.
struct MistakeCounter : Tracked {
    int count = 0;

    MistakeCounter() { Log::OnLine.Add(this, &MistakeCounter::Note); }
    void Note(const LogLine& line) { count += line.level != LogLine::Level::Info; }
};

template <class F> bool LogFailure(F action) {
    try {
        action();
        return true;
    } catch (...) {
        Log::Error(TextOf(std::current_exception()));
        return false;
    }
}

/// Calls `use` with the value and with everything in its lists and records.
void WalkValue(const Storage& storage, void* at, const std::function<void(const Storage&, void*)>& use) {
    use(storage, at);
    if (storage.kind == Kind::List || storage.kind == Kind::Optional) {
        for (int i = 0; i < storage.count(at); ++i)
            storage.At(at, i, [&](void* element) { WalkValue(*storage.element, element, use); });
    } else if (storage.kind == Kind::Record) {
        for (const Type* type = storage.type; type; type = type->base)
            for (const FieldInfo& field : type->fields)
                field.Read(at, [&](const void* value) { WalkValue(*field.storage, const_cast<void*>(value), use); });
    }
}

void WalkField(Object& owner, const std::string& name, const std::function<void(const Storage&, void*)>& use) {
    if (const FieldInfo* field = TypeOf(owner).Field(name))
        field->Read(&owner, [&](const void* value) { WalkValue(*field->storage, const_cast<void*>(value), use); });
}

void CollectUsedBlueprints(const JsonValue& value, std::set<std::string>& names) {
    if (auto* list = value.As<JsonValue::List>())
        for (const JsonValue& element : *list) CollectUsedBlueprints(element, names);
    if (auto* map = value.As<JsonValue::Map>())
        for (auto& [key, member] : *map) {
            if (key == "blueprint" && member.As<std::string>()) names.insert(*member.As<std::string>());
            CollectUsedBlueprints(member, names);
        }
}

void PrintUnusedClasses(const std::set<const Type*>& used) {
    for (const Type* type : Type::DerivedFrom(TypeOf<Component>()))
        if (type->create && !used.contains(type)) std::printf("%s\n", std::string(type->Name()).c_str());
}
}

bool ContentCheck::AddFor(const Type& type, std::function<void(void*, ContentCheck&)> run) {
    RegisteredChecks::Get().byType.emplace(&type, std::move(run));
    return true;
}

bool ContentCheck::AddAtEnd(void (*run)(ContentCheck&)) {
    RegisteredChecks::Get().atEnd.push_back(run);
    return true;
}

int ContentCheck::Run(bool listsUnused) {
    MistakeCounter mistakes;
    StartUpList::Before().RunOnce();  // names of layers, texts and the like

    std::vector<std::string> names = ContentFile::Names();
    std::set<std::string> used;
    bool areReadable = true;
    for (const std::string& name : names)
        areReadable &= LogFailure([&] { CollectUsedBlueprints(ContentFile::Read(name)->Root(), used); });
    if (!areReadable) return mistakes.count;  // all who use a damaged file would be wrong too

    // Users first: a blueprint is judged as it is used, with what its users add to it.
    std::ranges::stable_partition(names, [&](const std::string& name) { return !used.contains(name); });
    ContentCheck check;
    check.memory = std::make_shared<Memory>();
    for (const std::string& name : names)
        if (!check.memory->builtFiles.contains(name)) LogFailure([&] { check.CheckFile(name); });

    LogFailure([] {
        for (const std::string& name : ContentFile::SceneNames())
            if (!ContentFile::Exists(name)) Log::Error("content/scenes.json names a scene that is not there: " + name);
    });
    if (check.build && Stages::Folder().empty())
        for (auto run : RegisteredChecks::Get().atEnd) LogFailure([&] { run(check); });
    if (listsUnused) PrintUnusedClasses(check.memory->usedClasses);
    return mistakes.count;
}

void ContentCheck::CheckFile(const std::string& name) {
    auto file = ContentFile::Read(name);
    if (file->GetKind() == ContentFile::Kind::Asset) {
        Assets::Load(name, TypeOf<Asset>());
        return;
    }
    build = std::make_shared<ContentBuild>(*file, true);
    ContentBuilder builder(build);
    builder.Create();
    builder.Fill();
    memory->builtFiles.insert(build->Blueprints().begin(), build->Blueprints().end());

    auto gather = [&](auto& gather, SceneObject& object) -> void {
        for (Component* component : object.Components())
            for (const Type* type = &TypeOf(*component); type; type = type->base) {
                memory->components[type].push_back(component);
                memory->usedClasses.insert(type);
            }
        for (Transform* child : object.Place().Children()) gather(gather, child->Owner());
    };
    for (SceneObject* root : build->roots) gather(gather, *root);
    for (Component* component : All<Component>()) CheckComponent(*component);

    memory->components.clear();
    for (SceneObject* root : build->roots) DestroyNow(root);
}

void ContentCheck::CheckComponent(Component& component) {
    current = &component;
    Check(component, build->SourceOf(component));
    for (const std::string& field : build->WrittenFields(component)) {
        place = &Written(component, field);
        WalkField(component, field, [&](const Storage& storage, void* at) {
            if (storage.kind == Kind::Record) RunChecks(*storage.type, at);
        });
    }
}

void ContentCheck::Check(Object& object, const JsonValue& where) {
    const JsonValue* outer = std::exchange(place, &where);
    for (const Type* type = &TypeOf(object); type; type = type->base) RunChecks(*type, &object);
    place = outer;
}

void ContentCheck::RunChecks(const Type& type, void* subject) {
    for (auto [each, end] = RegisteredChecks::Get().byType.equal_range(&type); each != end; ++each) {
        try {
            each->second(subject, *this);
        } catch (const std::exception& mistake) {
            Report(*place, mistake.what());
        }
    }
}

bool ContentCheck::IsScene() const { return build->file.GetKind() == ContentFile::Kind::Scene; }
const std::string& ContentCheck::FileName() const { return build->file.Name(); }
const std::vector<Object*>& ContentCheck::AllOf(const Type& type) const { return memory->components[&type]; }
std::string ContentCheck::PathOf(const SceneObject& object) const { return build->PathOf(object); }

bool ContentCheck::Holds(const SceneObject& object) const {
    const Transform* top = &object.Place();
    while (top->Parent()) top = top->Parent();
    return std::ranges::count(build->roots, &top->Owner()) > 0;
}

const JsonValue& ContentCheck::Written(const Object& object, const std::string& field) const {
    return build->SourceOf(object, field);
}

void ContentCheck::Report(const Object& object, const std::string& field, const std::string& mistake) const {
    Report(Written(object, field), mistake);
}

void ContentCheck::Report(const JsonValue& where, const std::string& mistake) const {
    build->file.Report(where, mistake);
}

void ContentCheck::ForEachReference(Component& component,
                                    const std::function<void(const std::string&, const Type&, Object&)>& use) const {
    for (const std::string& field : build->WrittenFields(component))
        WalkField(component, field, [&](const Storage& storage, void* at) {
            if (storage.kind != Kind::Reference) return;
            if (Object* target = storage.Target(at)) use(field, *storage.type, *target);
        });
    ForEachCall(component, [&](const std::string& event, const BoundCall& call) {
        if (call.on) use(event, TypeOf<Object>(), *call.on);
        if (auto* with = std::get_if<Ref<Object>>(&call.with.content); with && *with)
            use(event, TypeOf<Object>(), **with);
    });
}

void ContentCheck::ForEachCall(Component& component,
                               const std::function<void(const std::string&, const BoundCall&)>& use) const {
    for (const std::string& name : build->WrittenFields(component))
        if (const EventInfo* event = TypeOf(component).Event(name))
            for (const BoundCall& call : event->Bound(static_cast<Object*>(&component)).Change()) use(name, call);
}

}
