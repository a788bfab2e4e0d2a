#pragma once
#include <memory>
#include <string>
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class IconCollection;
class SaveSlot;
class SaveSlotVar;

/// Shows who is playing, and opens the slot screen.
class SlotSelectionButton : public Component {
protected:
    void Start() override;
    void OnEnabled() override { Update(); }
    void Update() override;

private:
    Ref<SceneObject> _selectionBlueprint;
    Ref<Button> _button;
    Ref<SaveSlotVar> _saveSlotVar;
    Ref<Picture> _profileImage;
    Ref<Label> _userName;
    Ref<SceneObject> _nameless;  // stands in for the name of a child that has none yet
    std::string _dataKey = "ProfileData";
    Ref<IconCollection> _iconCollection;

    std::shared_ptr<SaveSlot> shown;
    int _change = 0;  // the revision of that slot which is shown
    Ref<SceneObject> screen;

    void Open();

    static void Describe(TypeBuilder<SlotSelectionButton>& type);
    friend TypeAccess;
};
