#pragma once
#include "game/core/handles/RefCounter.h"
#include "game/core/objects/ZDBehaviour.h"
#include "game/runtime/backkey/IHandleBackButton.h"

class ScriptableHandle;

/// The way home from the wizard's: by a tap on its own object, by a control that calls `OpenMainScene`, or by the back
/// key.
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
    RefCounter::Handle _handle;               // so this stays empty
    bool isLeaving = false;
    Vec2 pressedAt{};

    void HandlePressed(Object*, Vec2 position) { pressedAt = position; }
    void HandleReleased(Object* sender, Vec2 position);

    static void Describe(TypeBuilder<ZDCWizardOpenMainScene>& type);
    friend TypeAccess;
};
