#pragma once
#include <vector>
#include "engine/render/CameraEffect.h"
#include "game/core/Engine.h"

class ZDUserInterface;

/// A transition: the last picture stands still, grows and fades over the live scene, while the game's
/// own interface is hidden.
class ZDCameraEffects : public CameraEffect {
public:
    static Ref<ZDCameraEffects> Instance();
    static void BeginTransition(bool useTransparency = true);  // off: fades to black
    static bool IsTransitioning();

    void HideOtherUI(ZDUserInterface* myInterface);
    void ShowOtherUI();

    bool Advance() override;
    bool ChangesPicture() const override { return transition || tempTexture; }
    void Paint(Texture& picture, RenderTarget& out) override;

protected:
    void Wake() override;
    void Start() override;
    void OnDestroyed() override;

private:
    static Ref<ZDCameraEffects> instance;
    Ref<Material> material;
    float opacity = 1;        // 1: no transition
    bool transition = false;  // asked for, picture still to be taken
    Ref<RenderTarget> tempTexture;
    bool useTransparency = true;
    std::vector<Ref<ZDUserInterface>> disabledInterfaces;

    void Begin() { BeginTransition(); }  // scenes call on an object
    void BeginWith(bool transparency) { BeginTransition(transparency); }
    void Fade();
    void End();
    void HandlePause(Object*) { End(); }  // the game comes back with its title, which no old picture may cover

    static void Describe(TypeBuilder<ZDCameraEffects>& type);
    friend TypeAccess;
};
