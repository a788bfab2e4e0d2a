#pragma once
#include <memory>
#include <string>
#include <vector>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class ResourcesContainer;
class RuntimeAssetDatabase;

/// For developers: logs how long some objects take to be written and to be read back. It has files of its own, in
/// the app's folder, and touches no save. Its three methods are meant for buttons.
class SerializeSceneObjectTest : public Component {
public:
    std::vector<Ref<SceneObject>> targets;
    Ref<ResourcesContainer> container;  // forgotten once the assets have their numbers
    Ref<SceneObject> deleteButton;      // shown while there is a file

    void Serialize();
    void Deserialize();  // the copies become roots of the scene
    void DeleteSaveFile();

protected:
    void Wake() override;
    void OnDestroyed() override;

private:
    std::shared_ptr<RuntimeAssetDatabase> assets;

    template <class F> void Press(const std::string& label, F run);

    static void Describe(TypeBuilder<SerializeSceneObjectTest>& type);
    friend TypeAccess;
};
