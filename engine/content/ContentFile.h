#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/core/Ref.h"
#include "engine/device/json/JsonValue.h"
#include "engine/scene/fwd.h"

namespace engine {

/// A scene file, a blueprint or a data asset, parsed. Reading touches no object, so a worker may do it.
class ContentFile {
public:
    enum class Kind { Scene, Blueprint, Asset };

    /// `name` as in content/scenes.json or a reference, without folder and extension. Reads the blueprints it
    /// uses, too. Throws FileError or JsonError. The same file is read once.
    static std::shared_ptr<const ContentFile> Read(const std::string& name);
    /// For a text that did not come with the game. Its first mistake throws, where those of others are logged.
    static std::shared_ptr<const ContentFile> FromOutside(const std::string& name, std::string text);
    static bool Exists(const std::string& name);
    static std::vector<std::string> Names();              // of all files with objects or assets
    static const std::vector<std::string>& SceneNames();  // content/scenes.json, in build order

    /// Loose trees, filled and with their references bound: see LifeCycle. What is wrong in the file is
    /// logged with file and place, and left at its default.
    /// The fingerprint tells whether they are made of the same texts as another time.
    std::vector<SceneObject*> Build(size_t* fingerprint = nullptr) const;

    Kind GetKind() const;
    const JsonValue& Root() const { return root; }
    const std::string& Name() const { return name; }
    size_t Fingerprint() const { return fingerprint; }  // of its own text

    /// Logs a mistake of the designer, once: "rooms/Kitchen.json:12 /3/components/0/partner: ...". The value may be a
    /// copy, and may come from another file, as the arguments of a blueprint do.
    void Report(const JsonValue& where, const std::string& mistake) const;

private:
    std::string name, path, text;
    size_t fingerprint = 0;
    JsonValue root;
    bool isFromOutside = false;

    bool FindLocation(const JsonValue& value, std::string& location) const;
};

}
