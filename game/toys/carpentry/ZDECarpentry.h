#pragma once
#include "game/core/objects/ZDInteractive.h"
#include "game/core/sockets/ZDSocketTag.h"

/// A woodworking tool. Held over a workbench with a `ZDECarpentryLog` that it can work, it takes its working pose
/// and after a second makes three strokes, once for each visit. The strokes move its picture, not the tool.
class ZDECarpentry : public ZDInteractive {
public:
    enum class Tools : int32_t { saw = 0, handsaw = 1, hammer = 2, axe = 3, screwDriver = 4, planer = 5 };

    Tools tool = Tools::saw;
    ZDSocketTag socket;  // the bench's type, and the working pose on it
    Ref<AudioClip> carpentrySound;
    bool isOver = false;
    bool alreadyCalled = false;  // the strokes of this visit are scheduled, running or done
    Ref<ZDSocket> lastSocket;
    Vec3 defaultPosition, defaultRotation;  // of the picture

    void ResetTool();  // breaks the strokes off
    void DelayingAnimation();
    Routine YMoveHammer();
    Routine YMoveAxe();
    Routine YMoveHandSaw();
    Routine YMovePlaner();
    void AfterAnimation();

protected:
    void Start() override;
    void OnPointerUp(Object* sender, Vec2 position) override;
    void OnOverSocketHold(Object* sender, ZDSocket* sock) override;
    void OnOverSocketExit(Object* sender, ZDSocket* sock) override;

private:
    struct Stroke {
        Vec3 shift;
        float turn = 0;
        float forwardSeconds = 0.2f, returnSeconds = 0.4f;  // of motion, at the end of each phase
        bool soundsAtStart = false;                         // else when it strikes
    };

    Ref<Transform> picture;

    void EndVisit();
    void ThrowChips();
    void ShowStroke(const Stroke& stroke, float share);  // 0 at rest, 1 at its far end
    Routine YStrokes(Stroke stroke);

    static void Describe(TypeBuilder<ZDECarpentry>& type);
    friend TypeAccess;
};
