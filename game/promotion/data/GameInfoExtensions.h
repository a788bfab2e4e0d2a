#pragma once
#include <optional>
#include <string_view>
#include "game/promotion/data/GameInfo.h"
#include "game/promotion/events/Customizer.h"

struct IVarReplacer;

/// A promoted game's pictures, and its app on this device.
namespace GameInfoExtensions {

constexpr std::string_view GameIconKey = "game_icon", GameBannerKey = "game_banner",
                           HorizontalBannerKey = "horizontal_banner_icon", UrlSchemeKey = "url_scheme";

/// The picture of an option that this installation gets.
struct ChosenTexture {
    std::string key;  // for the content client
    int index = 0;
    bool multiple = false;  // there were others to choose from
};

/// Nothing when the game lacks the option, or the option names no picture.
std::optional<ChosenTexture> TryGetAbTexture(const GameInfo& game, std::string_view optionKey);
inline std::optional<ChosenTexture> TryGetIcon(const GameInfo& game) { return TryGetAbTexture(game, GameIconKey); }
inline std::optional<ChosenTexture> TryGetGameBanner(const GameInfo& game) {
    return TryGetAbTexture(game, GameBannerKey);
}
inline std::optional<ChosenTexture> TryGetHorizontalBanner(const GameInfo& game) {
    return TryGetAbTexture(game, HorizontalBannerKey);
}
/// Notes the choice for analytics, if there was one to make.
void AddChoice(Customizer& customizer, const GameInfo& game, std::string_view optionKey, bool isMainAB = true);
Customizer CustomizerOf(std::string name, const GameInfo& game, std::string_view optionKey);  // with that one choice

bool IsAppInstalled(const GameInfo& game);
bool TryOpenApp(const GameInfo& game);  // false when it is not installed

/// Each text option with a key like "{NAME}" fills that placeholder.
void AddDynamicReplacements(const HaveDynamicProperties& record, IVarReplacer& replacer);

}
