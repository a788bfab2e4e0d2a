#pragma once
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/RoutineHandle.h"
#include "game/fairy/search/SilhouetteMenu.h"

/// The silhouettes of the owl's search, made of sprites that follow the camera. When all are filled it offers the
/// reward.
class ZDCFairyMiniGameMenu : public SilhouetteMenu<ZDCFairyMiniGameMenu, SpriteRenderer> {
public:
    using SpriteRendererWithColor = Entry;
    static constexpr const char* EntryName = "Zandrel.Custom.ZDCFairyMiniGameMenu+SpriteRendererWithColor";

    Ref<AudioClip> acceptedSound;
    Ref<AudioClip> finishedSound;  // of an end without reward

protected:
    void OnAccepted() override;
    void OnAppearing() override;
    void OnFinished() override;
    void OnReset() override;

private:
    RoutineHandle menuSetter;

    Routine SetMenuToMid();

    static void Describe(TypeBuilder<ZDCFairyMiniGameMenu>& type);
    friend TypeAccess;
};
