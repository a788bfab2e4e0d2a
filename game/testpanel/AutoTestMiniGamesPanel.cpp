#include "game/testpanel/AutoTestMiniGamesPanel.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/menus/unlocks/ObjectUniqueTag.h"
#include "game/testpanel/AutoTestRows.h"

void AutoTestMiniGamesPanel::Verification() {
    if (EditionOfApp() == Edition::Home) return;
    Destroy(&Owner());
    Destroy(_miniGamePanelButton);
}

void AutoTestMiniGamesPanel::SpawnMiniGames() {
    rows.clear();
    for (const Ref<ObjectUniqueTag>& tag : _miniGamesTags) {
        const auto row = rows.emplace_back(
            AutoTestRows::Add(*_miniGameBlueprint, *_spawnLocation, tag->name + "Row").Get<AutoTestMiniGameButton>());
        if (!row) continue;
        row->buttonText->text = tag->IsUnlocked() ? UnlockText : LockText;
        row->miniGameTitle->text = AutoTestRows::Without(tag->name, "MinigameTag");
        AutoTestRows::Bind(*row->miniGameButton, {this, &AutoTestMiniGamesPanel::Unlock, int(rows.size()) - 1});
    }
}

void AutoTestMiniGamesPanel::Unlock(int index) {
    _miniGamesTags.at(index)->SetIsUnlocked(true);
    rows.at(index)->buttonText->text = UnlockText;
}

void AutoTestMiniGameButton::Describe(TypeBuilder<AutoTestMiniGameButton>& type) {
    type.Name("Game", "AutoTestMiniGameButton");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("miniGameTitle", &AutoTestMiniGameButton::miniGameTitle);
    type.Field("buttonText", &AutoTestMiniGameButton::buttonText);
    type.Field("miniGameButton", &AutoTestMiniGameButton::miniGameButton);
}
template struct Registered<AutoTestMiniGameButton>;

void AutoTestMiniGamesPanel::Describe(TypeBuilder<AutoTestMiniGamesPanel>& type) {
    type.Name("Game", "AutoTestMiniGamesPanel");
    type.Base<AutoTestBase>();
    type.NeverSaved();
    type.Field("_spawnLocation", &AutoTestMiniGamesPanel::_spawnLocation);
    type.Field("_miniGameBlueprint", &AutoTestMiniGamesPanel::_miniGameBlueprint);
    type.Field("_miniGamePanelButton", &AutoTestMiniGamesPanel::_miniGamePanelButton);
    type.Field("_miniGamesTags", &AutoTestMiniGamesPanel::_miniGamesTags);
    type.Method("Unlock", &AutoTestMiniGamesPanel::Unlock);
}
template struct Registered<AutoTestMiniGamesPanel>;
