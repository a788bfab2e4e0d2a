#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>
#include "engine/content/ContentFile.h"
#include "engine/device/json/JsonReader.h"

namespace engine {

class ContentBuild;

/// The object itself, or the numbered one of its components that is of the type; null when there is none.
Object* PartOf(Object& object, const Type& type, int number = 1);

/// By its path, "Lid/Knob"; null when there is none.
SceneObject* FindBelow(SceneObject& object, std::string_view path);

/// By its full name, or by the short one where that is clear. Throws a `Misfit` of the value.
const Type& TypeNamed(const JsonValue& value, std::string_view name);

/// Makes the objects of one content file, in two steps: first everything stands there with its components,
/// then the fields are filled, so that a reference may point at whatever the file holds.
class ContentBuilder : protected JsonReader {
public:
    explicit ContentBuilder(const ContentFile& file) : file(file) {}
    explicit ContentBuilder(std::shared_ptr<ContentBuild> build);  // for who wants to ask it afterwards

    const std::vector<SceneObject*>& Create(SceneObject* parent = nullptr);
    Asset* CreateAsset();  // null when its type is wrong
    void Fill();

protected:
    const ContentFile& file;

    virtual Object* Find(const Type& type, const JsonValue& value);  // what a reference names; never null
    void FillMember(Object& owner, const std::string& name, const JsonValue& value);
    Value ReadArgument(const Storage* parameter, const JsonValue& value);
    void ReadRecord(const Type& type, void* at, const JsonValue& value) override;

    /// Runs it; what it throws is reported at the value.
    template <class F> void Try(const JsonValue& value, F action) const {
        try {
            action();
        } catch (const Misfit& misfit) {
            file.Report(misfit.value, misfit.what());
        } catch (const std::exception& error) {
            file.Report(value, error.what());
        }
    }

private:
    using Member = std::pair<std::string, JsonValue>;
    struct Setting {
        SceneObject& root;
        const std::string& key;
        const JsonValue& value;
    };

    const ContentBuilder* user = nullptr;  // whose file uses this one
    std::shared_ptr<ContentBuild> build;   // none while no objects are made
    JsonValue::Map arguments;              // from the user; those that this file does not declare go to its base
    JsonValue expanded;                    // the file with its parameters filled in
    std::vector<SceneObject*> roots;
    std::vector<std::pair<Object*, const JsonValue*>> unfilled;         // components and assets
    std::vector<Setting> settings;                                      // of used blueprints
    std::unordered_map<std::string, std::vector<SceneObject*>> byPath;  // filled by the first look-up

    SceneObject* CreateObject(const JsonValue& node, SceneObject* parent, bool isRoot = false);
    SceneObject* UseBlueprint(const JsonValue& name, SceneObject* parent, JsonValue::Map arguments);
    void CreateComponents(SceneObject& object, const JsonValue& list);
    bool SetOnObject(SceneObject& object, const std::string& key, const JsonValue& value);  // false: no such key
    void AddSetting(const Setting& setting);
    void Set(const Setting& setting);
    void ChangeMember(Object& owner, const std::string& name, const JsonValue& value);

    void ReadBound(SharedList<BoundCall>& calls, const JsonValue& value);
    BoundCall ReadCall(const JsonValue& value);

    void ReadInt32(const Storage& storage, void* at, const JsonValue& value) override;
    void ReadReference(const Storage& storage, void* at, const JsonValue& value) override;
    void UnknownMember(const Type& type, const std::string& name, const JsonValue& value) override;
    SceneObject* FindObject(const std::string& path, const JsonValue& value);
};

}
