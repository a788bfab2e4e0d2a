#pragma once
#include "game/core/objects/ZDBehaviour.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class ScriptableHandle;

/// The way home from the wizard's: by a control that calls `OpenMainScene`, or by the back key.
class ZDCWizardOpenMainScene : public ZDBehaviour, public IHandleBackButton {
public:
    /// Saves, leaves notes for the scenes that follow and starts the loading scene. Only the first call counts.
    void OpenMainScene();
    bool HandlesBack() override { return true; }
    void HandleBackButton() override;

protected:
    void Start() override;
    void OnDestroyed() override;

private:
    Ref<ScriptableHandle> _scriptableHandle;  // stored, but no share of it is taken
    bool isLeaving = false;

    static void Describe(TypeBuilder<ZDCWizardOpenMainScene>& type);
    friend TypeAccess;
};
