#pragma once
#include <cstdint>
#include <vector>
#include "engine/animation/MotionPath.h"
#include "engine/animation/Tween.h"
#include "engine/render/fwd.h"
#include "engine/ui/fwd.h"

namespace engine {

/// A tween at work: from where, how far, how long. The rules between tweens are those of `Tweens`.
class RunningTween {
public:
    enum class Family { Place, Rotation, Scale, Anchor, Alpha, Number };

    const Ref<SceneObject> object;
    const Tween tween;
    const Ref<TweenAnimation> animation;  // the designer's list it stands in, or none
    const int entry;

    RunningTween(SceneObject* object, const Tween& tween, TweenAnimation* animation, int entry);

    static Family FamilyOf(TweenKind kind);

    void Begin();  // reads what the object is like now
    bool Step();   // one frame on; true at the end of each cycle
    void End();    // puts back what only swung about its place
    bool HasEnded() const { return ended || !object; }

    float Reached() const { return reached; }  // 0 to 1, eased

private:
    struct FadingSprite {
        Ref<SpriteRenderer> sprite;
        float alpha;
    };

    Vec3 from, goal, change;
    bool x = false, y = false, z = false;  // the axes that are written
    MotionPath path;
    Ref<UIRectangle> rectangle;  // for AnchorTo
    std::vector<FadingSprite> sprites;
    int frame = 0, frames = 1;
    bool isBack = false;  // second half of a ping-pong
    bool hasBegun = false, ended = false;
    float reached = 0;

    bool Returns() const;
    bool UsesLocal() const;
    Vec3 Read() const;
    void Write(Vec3 value) const;
    void Show(float u);
};

}
