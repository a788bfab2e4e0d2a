#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

class ZDSimpleSensitiveTarget;

/// While a finger holds the thing, pale copies of it show where it belongs: at the targets that name its number.
class ZDEPlaceInSocket : public ZDInteractive {
public:
    ZDSocketTag socket;  // only sockets of its type are looked at

protected:
    void Start() override;
    void OnDisabled() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnPointerDown(Object* sender, Vec2 position) override;

private:
    std::vector<Ref<SceneObject>> destroyGoGP;  // the copies

    void ShowCopy(ZDSocket& region, const ZDSimpleSensitiveTarget& target);
    void HandleBeforeSave();
    void DestroyCopies();

    static void Describe(TypeBuilder<ZDEPlaceInSocket>& type);
    friend TypeAccess;
};
