#pragma once
#include <vector>
#include "game/core/identifiers/RComponent.h"
#include "game/core/objects/ZDBehaviour.h"

/// The socket on the surface of the bath. Its object is active only from the tub being full until it empties,
/// when whatever swims is dropped. A full tub lifts what lay in it dry.
class ZDEDuckSwimmingArea : public ZDBehaviour {
public:
    std::vector<RComponent> bathtub;  // sink controllers

    void HandleFull(Object* sender);
    void HandleEmptyingTub(Object* sender);

protected:
    void Start() override;

private:
    Ref<ZDSocket> sock;
    bool hasWater = false;

    void BeforeSave();
    void FollowWater();

    static void Describe(TypeBuilder<ZDEDuckSwimmingArea>& type);
    friend TypeAccess;
};
