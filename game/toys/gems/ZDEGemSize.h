#pragma once
#include <vector>
#include "game/core/objects/ZDInteractive.h"

class ZDEGemSocket;

/// A gem for the chains of `ZDEGemSocket`. While it is held, every chain with room shows its shade; over a chain
/// it snaps to where it would hang.
class ZDEGemSize : public ZDInteractive {
public:
    std::vector<Ref<ZDEGemSocket>> socket;  // all places of the scene; not saved

    float GetSpriteWidth();
    static float GetSpriteHeight() { return 0.5f; }  // what it takes of a chain, whatever its size

protected:
    void Start() override { FindPlaces(); }
    void OnPointerDown(Object* sender, Vec2 position) override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* below) override;
    void OnOverSocketExit(Object* sender, ZDSocket* below) override;

private:
    void FindPlaces();

    static void Describe(TypeBuilder<ZDEGemSize>& type);
    friend TypeAccess;
};
