#pragma once
#include "game/testpanel/AutoTestBase.h"

class ObjectUniqueTag;

/// One row of the mini-games page.
class AutoTestMiniGameButton : public Component {
public:
    Ref<Label> miniGameTitle, buttonText;
    Ref<Button> miniGameButton;

private:
    static void Describe(TypeBuilder<AutoTestMiniGameButton>& type);
    friend TypeAccess;
};

/// The page on which a tester unlocks what the listed tags lock. Only the main edition has it.
class AutoTestMiniGamesPanel : public AutoTestBase {
public:
    static constexpr const char* UnlockText = "Unlocked";
    static constexpr const char* LockText = "Locked";

    void Verification() override;
    void SpawnMiniGames();

protected:
    void Start() override { SpawnMiniGames(); }

private:
    Ref<Transform> _spawnLocation;
    Ref<SceneObject> _miniGameBlueprint, _miniGamePanelButton;
    std::vector<Ref<ObjectUniqueTag>> _miniGamesTags;
    std::vector<Ref<AutoTestMiniGameButton>> rows;  // one for each tag

    void Unlock(int index);

    static void Describe(TypeBuilder<AutoTestMiniGamesPanel>& type);
    friend TypeAccess;
};
