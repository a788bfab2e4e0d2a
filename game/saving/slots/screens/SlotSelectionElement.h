#pragma once
#include <memory>
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"

class SaveSlot;
struct ICloudSaveSlot;

/// The card of one slot on the slot screen. The current slot can be edited; the others can be picked and deleted.
class SlotSelectionElement : public Component {
public:
    Event<SlotSelectionElement*> Clicked, ClickedRemove, ClickedEdit;
    std::shared_ptr<SaveSlot> LocalSlot;
    std::shared_ptr<ICloudSaveSlot> CloudSlot;  // may be null
    bool Active = false;                        // it is the current slot

    void SetUp(std::shared_ptr<SaveSlot> local, std::shared_ptr<ICloudSaveSlot> cloud, bool active);
    void UpdateSaveTime();

protected:
    void Wake() override;
    void Start() override;

private:
    Ref<Label> _timeText;
    Ref<Button> _button, _removeButton, _editButton;
    Ref<SceneObject> _activeSceneObject;
    Ref<SceneObject> _conflictSceneObject;  // the cloud's copy would replace something newer
    Ref<SceneObject> _cloudSceneObject;     // optional: the cloud has a copy, and there is no conflict

    void Pick() { Clicked.Raise(this); }
    void Remove() { ClickedRemove.Raise(this); }
    void Edit() { ClickedEdit.Raise(this); }

    static void Describe(TypeBuilder<SlotSelectionElement>& type);
    friend TypeAccess;
};
