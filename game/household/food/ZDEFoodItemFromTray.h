#pragma once
#include <string>
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/core/sockets/SensitiveType.h"

class ZDDraggableObject;
class ZDEFoodItem;

/// Food that is served from a tray. It shows an extra picture while it is carried. A drink stays in the hand it is
/// served to, or back on its tray; let go anywhere else it spills and returns to its start.
class ZDEFoodItemFromTray : public ZDBehaviour {
public:
    Ref<SceneObject> showWhenInAir;
    bool isLiquid = false;
    Ref<SceneObject> destroySceneObject;  // the spill: an object to show, or a blueprint of an effect
    float destroyDelay = 0;               // from letting go to the spill
    float destroyLength = 0;
    std::vector<SensitiveType> allowInSocketTags;

protected:
    void Start() override;
    void OnEnabled() override;

private:
    Ref<ZDEFoodItem> food;
    Ref<ZDDraggableObject> draggable;
    bool isSpilling = false;

    bool IsOnTray() const;
    void ReportMissing(const std::string& part);
    void HandlePointerDown(Object* sender, Vec2 position);
    void HandlePointerUp(Object* sender, Vec2 position);
    void HandleLeavesPlay(Object* sender);
    void BeforeSave();
    Routine YSpill();
    void ShowSpill(bool shown);
    void EndSpill();

    static void Describe(TypeBuilder<ZDEFoodItemFromTray>& type);
    friend TypeAccess;
};
