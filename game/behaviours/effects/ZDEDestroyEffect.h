#pragma once
#include <array>
#include <string_view>
#include "game/core/objects/ZDInteractive.h"

struct IHasCrumbColor;

/// Lets a thing vanish with a puff when it leaves play or is deactivated, and may remove one that lies about
/// forgotten. The puff of food has the colour of its crumbs.
class ZDEDestroyEffect : public ZDInteractive {
public:
    static constexpr std::array<std::string_view, 1> ignoredSocketTags{"Miscs\\TrashCan"};  // no puff in there

    Ref<SceneObject> effectGO;  // a template in the scene, kept inactive
    bool destroyIfInSocket = false;
    float countdown = 0;  // seconds untouched, counted from the start of the app; 0 or less: never
    float effectDuration = 1;
    bool dontTrigger = false;

    bool Valid() const;  // may puff where it lies
    void Destroy();      // unless a socket protects it

protected:
    void Start() override;
    void Update() override;
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnRemovedFromSocket(Object* sender, ZDSocket* socket) override;

private:
    double timer = 0;  // not saved: the clock begins anew with the app
    bool inHand = false;
    Ref<IHasCrumbColor> foodItem;
    int64_t quietFrame = -1;  // in which it has puffed already, or was taken out of the bin

    void HandleLeavesPlay(Object* sender);
    void Puff();

    static void Describe(TypeBuilder<ZDEDestroyEffect>& type);
    friend TypeAccess;
};
