#pragma once
#include "game/core/objects/ZDInteractive.h"

/// A falling drop. The socket named "OldBowlSocketParent_socket" catches it, and a bowl in there fills a little.
class ZDERainDrop : public ZDInteractive {
public:
    Ref<AudioClip> dropletSound;

protected:
    void Wake() override;
    void OnAir(Object* sender) override;

private:
    Vec2 initPosition{};

    void FallInto(SceneObject& socket);

    static void Describe(TypeBuilder<ZDERainDrop>& type);
    friend TypeAccess;
};
