#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class SaveSlot;

/// Asks whether a slot is really to be deleted.
class DeleteGamePopup : public Component {
public:
    void Show();
    void Hide();
    void ShowSlot(const SaveSlot& slot);  // shows the popup, with that slot in its previews
    Task<bool> WaitUserAcceptAsync();     // it is shown for as long as this runs
    void Accept();                        // as the yes button; for whom a gate lets pass
    void Refuse();                        // as the no button; for the back key

private:
    Ref<Button> _yesButton, _noButton;

    static void Describe(TypeBuilder<DeleteGamePopup>& type);
    friend TypeAccess;
};
