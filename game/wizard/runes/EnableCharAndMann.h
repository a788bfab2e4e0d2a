#pragma once
#include <vector>
#include "game/core/objects/ZDBehaviour.h"

class ZDECharacterMannequin;

/// Calls characters and shows the scene's mannequins, one at a time, for buttons that are bound to its four methods.
/// The characters are copies that last until the scene ends: no save holds them. When there are too many, the one that
/// was called first goes.
class EnableCharAndMann : public ZDBehaviour {
public:
    std::vector<Ref<SceneObject>> characters;

    void EnableOneChar();  // after the last one, the last one again
    void EnableOneMannequin();
    void DisableOneChar();
    void DisableOneMannequin();

protected:
    void Start() override;

private:
    std::vector<Ref<ZDECharacterMannequin>> mannequins;
    std::vector<Ref<SceneObject>> generatedCharacters;
    int32_t charIndex = 0, mannIndex = 0;

    void HideMannequins();
    void SendAway(bool isLast);
    void ShowMannequin(bool shown);

    static void Describe(TypeBuilder<EnableCharAndMann>& type);
    friend TypeAccess;
};
