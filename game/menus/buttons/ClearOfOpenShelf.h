#pragma once
#include <vector>
#include "engine/core/math/Vec2.h"
#include "engine/scene/Component.h"
#include "game/core/Engine.h"
#include "game/core/handles/RefCounter.h"

class ScriptableHandle;

/// An open shelf lifts the room into the upper half of the screen, where buttons would cover the dolls' faces. This
/// takes a button that hangs on the upper edge out of the room meanwhile: onto the shelf, or off the screen.
class ClearOfOpenShelf : public Component {
public:
    Vec2 onShelf{0, 0};                           // its place there, y from the lower edge; zero: off the screen
    std::vector<Ref<ScriptableHandle>> keptAway;  // counters that hide other things; held while the shelf is open

protected:
    void Update() override;
    void OnDisabled() override;          // the title is shown
    virtual void MoveAway(float share);  // 0: where it is while the shelf is closed

private:
    Vec2 home;       // that it has left
    float away = 0;  // 0 to 1
    std::vector<RefCounter::Handle> shares;

    Vec2 Target() const;
    void Move(float share);

    static void Describe(TypeBuilder<ClearOfOpenShelf>& type);
    friend TypeAccess;
};
