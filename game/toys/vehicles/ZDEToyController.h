#pragma once
#include "game/core/objects/ZDBehaviour.h"

class ZDClickableObject;

/// The direction pad of a `ZDERemoteToy`. The second child of each button is its pressed look. The toy shows it at
/// a hundredth of its size, so its children are a hundred times too large.
class ZDEToyController : public ZDBehaviour {
public:
    Ref<ZDClickableObject> up, down, left, right;

    void ShowOn(Transform& camera);  // in the lower right of the view, over everything at rest
    void HideIn(Transform& toy);
    static void ShowPressed(const ZDClickableObject* button, bool pressed);
    bool Covers(Vec2 point) const;

protected:
    void Update() override;  // the view may get another shape

private:
    static void Describe(TypeBuilder<ZDEToyController>& type);
    friend TypeAccess;
};
