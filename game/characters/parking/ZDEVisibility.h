#pragma once
#include "game/core/objects/ZDBehaviour.h"

/// Watches whether a stretch of the room is in view. It reports "in view" at once, and "out of view" only after
/// a second, so that a glance aside changes nothing. Heights do not count.
class ZDEVisibility : public ZDBehaviour {
public:
    enum class VisibleStatus : int32_t { Unknown, Visible, Invisible };

    Event<bool> onVisibility;
    Event<> onDestroy;
    VisibleStatus isVisibleStatus = VisibleStatus::Unknown;  // `Unknown` makes it report anew
    float width = 1;

    bool IsObjectVisible() const;
    void ObjBecameVisible();
    void ObjBecameInvisible();  // starts the second
    void ObjectBecameInvisible();

protected:
    void Update() override;
    void OnDestroyed() override;

private:
    static void Describe(TypeBuilder<ZDEVisibility>& type);
    friend TypeAccess;
};
