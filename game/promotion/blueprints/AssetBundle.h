#pragma once
#include <map>
#include <memory>
#include <string>
#include "engine/core/Ref.h"
#include "game/core/resources/ResourceBundle.h"

/// Blueprints of promotion views with their pictures, in one file from the content service.
///
/// Such a file is outside input, so its blueprints may say less than the game's own: only the interface's components
/// and the promotion's (those named "CrossPromo.…"), no bound calls, rules or other blueprints within, and of the
/// game's assets only pictures, sounds, fonts, animators and promotion views. The first mistake spoils a blueprint as a
/// whole.
class AssetBundle {
public:
    const std::string name;

    /// Reads and checks the table of contents, on any thread. Throws for what is no bundle, or too large a one.
    static std::shared_ptr<ResourceBundle> Open(const std::string& path);

    AssetBundle(std::string name, std::shared_ptr<ResourceBundle> file)
        : name(std::move(name)), file(std::move(file)) {}
    AssetBundle(const AssetBundle&) = delete;
    ~AssetBundle() { Unload(); }

    /// The same one each time. None when there is none of that name; throws when it is damaged.
    Ref<SceneObject> LoadBlueprint(const std::string& blueprintName);
    Ref<Sprite> LoadSprite(const std::string& spriteName);
    /// Destroys all that was loaded, at the end of the frame. Copies of the blueprints lose their pictures.
    void Unload();

private:
    std::shared_ptr<ResourceBundle> file;
    std::map<std::string, Ref<SceneObject>> blueprints;
    std::map<std::string, Ref<Sprite>> sprites;
    std::vector<Ref<Object>> owned;
};
