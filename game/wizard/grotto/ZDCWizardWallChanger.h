#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"
#include "game/kit/Voice.h"

class ZDClickableObject;

/// Three crystal buttons choose what stands behind a sliding wall: a toilet, a mannequin or a waterfall. The lit one
/// shuts the wall again. A corner that is not shown is parked far away, with all that sits in it.
class ZDCWizardWallChanger : public ZDBehaviour {
public:
    // Each has a data holder: `ints` is 1 for yellow, 2 for purple and 3 for cyan, and `bools` says that it is lit.
    std::vector<Ref<ZDClickableObject>> clickables;
    Ref<SceneObject> wall;
    bool wallIsOpen = false;
    // Local places: "from" at rest or shut, "to" lit or open.
    Vec2 yellowFromPos{}, yellowToPos{}, purpleFromPos{}, purpleToPos{}, cyanFromPos{}, cyanToPos{};
    Vec2 wallFromPos{}, wallToPos{};
    Ref<SceneObject> toiletScene, mannequinScene, bathroomScene;
    Ref<AudioClip> wallMovingOpen, wallMovingClose, showerBGSound, toiletBGSound;
    int lastEffect = 0;  // the number chosen last

    Ref<ZDClickableObject> GetClickableByInt(int number) const;
    static void Slide(SceneObject* object, Vec2 to, float time, float delay = 0);

protected:
    void Start() override;

private:
    enum { Toilet = 1, Mannequin, Bathroom };

    Kit::Voice showerBGToiletSoundAC, toiletBGSoundAC;
    bool isSwitching = false;

    void OnPointerDown(Object* sender, Vec2 position);
    void Select(int number);
    void CheckIfAllOff();
    void Rest();

    Vec2 PlaceOfButton(int number) const;
    bool IsLit(int number) const;
    void SetLit(int number, bool isLit);
    void ShowOnly(int number);  // 0: none
    void PlayBackground(int number);

    Routine ActivateClickables();
    Routine ChangeScene(int number);
    Routine TurnOff();
    Routine CloseCave();

    static void Describe(TypeBuilder<ZDCWizardWallChanger>& type);
    friend TypeAccess;
};
