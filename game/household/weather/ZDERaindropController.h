#pragma once
#include <vector>
#include "game/core/identifiers/RSceneObject.h"
#include "game/core/objects/ZDBehaviour.h"

class ZDERainDrop;

/// Lets its drops fall one after another, two to four seconds apart, then collects them and begins again.
class ZDERaindropController : public ZDBehaviour {
public:
    std::vector<RSceneObject> rainRCompList;

    void RandomTimeDrop();
    void DropRain();
    void HandleBeforeSave() { Collect(true); }  // saved awake, so that they are found by their numbers after a load

protected:
    void Start() override;

private:
    std::vector<Ref<ZDERainDrop>> rainDrops;
    int current = 0;  // the next to fall

    void Collect(bool shown);
    void HandleAfterSave() { Collect(false); }
    Routine YStart();

    static void Describe(TypeBuilder<ZDERaindropController>& type);
    friend TypeAccess;
};
