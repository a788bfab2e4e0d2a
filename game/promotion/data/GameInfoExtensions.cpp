#include "game/promotion/data/GameInfoExtensions.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/events/CrossPromoUtils.h"
#include "game/promotion/installs/ApplicationHandler.h"
#include "game/promotion/texts/SimpleVarReplacer.h"

namespace {
/// What this platform knows an app by; nothing where apps cannot be asked for.
std::optional<std::string> AppNameOnDevice(const GameInfo& game) {
    const std::string& platform = Device::Current().platform;
    if (platform == "Android") return game.BundleIdentifier;
    if (platform != "iOS") return std::nullopt;
    if (auto* scheme =
            DynamicPropertiesExtensions::TryGetProperty<StringDynamicProperty>(game, GameInfoExtensions::UrlSchemeKey))
        return scheme->Value;
    Log::Error("Could not get url scheme for " + game.PublicName + " expected key \"url_scheme\"");
    return std::nullopt;
}
}

std::optional<GameInfoExtensions::ChosenTexture> GameInfoExtensions::TryGetAbTexture(const GameInfo& game,
                                                                                     std::string_view optionKey) {
    auto* option = DynamicPropertiesExtensions::TryGetProperty<ABTextureAssetDynamicProperty>(game, optionKey);
    int index = 0;
    auto* entry = option ? option->GetEntry(CrossPromoUtils::ABIdentifier(), index) : nullptr;
    if (!entry || entry->Value.empty()) return std::nullopt;
    return ChosenTexture{entry->Value, index, option->Values.size() > 1};
}

void GameInfoExtensions::AddChoice(Customizer& customizer, const GameInfo& game, std::string_view optionKey,
                                   bool isMainAB) {
    if (auto chosen = TryGetAbTexture(game, optionKey); chosen && chosen->multiple)
        customizer.Customizations.push_back({std::string(optionKey), chosen->key, chosen->index, isMainAB});
}

Customizer GameInfoExtensions::CustomizerOf(std::string name, const GameInfo& game, std::string_view optionKey) {
    Customizer customizer(std::move(name));
    AddChoice(customizer, game, optionKey);
    return customizer;
}

bool GameInfoExtensions::IsAppInstalled(const GameInfo& game) {
    auto name = AppNameOnDevice(game);
    return name && ApplicationHandler::IsAppInstalled(*name);
}

bool GameInfoExtensions::TryOpenApp(const GameInfo& game) {
    auto name = AppNameOnDevice(game);
    if (!name || !ApplicationHandler::IsAppInstalled(*name)) return false;
    ApplicationHandler::OpenApp(*name);
    return true;
}

void GameInfoExtensions::AddDynamicReplacements(const HaveDynamicProperties& record, IVarReplacer& replacer) {
    for (const StringDynamicProperty& option : record.StringOptions)
        if (option.Key.starts_with('{') && option.Key.ends_with('}'))
            replacer.AddEntry(option.Key.substr(1, option.Key.size() - 2), option.Value);
}
