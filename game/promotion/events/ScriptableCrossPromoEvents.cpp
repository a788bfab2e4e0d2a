#include "game/promotion/events/ScriptableCrossPromoEvents.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "engine/device/services/IStorePages.h"
#include "engine/device/services/Services.h"
#include "game/promotion/client/FileClientCore.h"
#include "game/promotion/client/FileClientExtensions.h"
#include "game/promotion/data/DynamicPropertiesExtensions.h"
#include "game/promotion/data/GameInfoExtensions.h"
#include "game/promotion/events/CrossPromoCoreBehaviour.h"
#include "game/promotion/events/CrossPromoUtils.h"
#include "game/promotion/events/CrosspromoEvents.h"
#include "game/promotion/installs/AndroidFileInterfaceInstallTracker.h"
#include "game/promotion/texts/SimpleVarReplacer.h"

namespace {
constexpr float LongestWaitForTracker = 1;  // seconds; a silent file service must not swallow a tap

std::string WithoutDots(std::string identifier) {
    std::erase(identifier, '.');
    return identifier;
}

std::string FillClickUrl(const std::string& url, const GameInfo& game, const std::string& sender) {
    SimpleVarReplacer replacer;
    replacer.AddEntry("APPLICATION_IDENTIFIER", Device::Current().app);
    replacer.AddEntry("APPLICATION_IDENTIFIER_URL_SAFE", WithoutDots(Device::Current().app));
    replacer.AddEntry("TARGET_IDENTIFIER", game.BundleIdentifier);
    replacer.AddEntry("TARGET_IDENTIFIER_URL_SAFE", WithoutDots(game.BundleIdentifier));
    replacer.AddEntry("SENDER", sender);
    GameInfoExtensions::AddDynamicReplacements(game, replacer);
    return replacer.Replace(url);
}

void OpenClickUrl(const std::string& url) {
    constexpr std::string_view store = "store://";
    if (!url.starts_with(store)) return Web::Open(url);
    Services::StorePages().Open(std::string_view(url).substr(0, url.find('?')).substr(store.size()));
}
}

Task<> ScriptableCrossPromoEvents::PlayModeEnable(CancelToken cancellationToken) {
    while (!cancellationToken.IsCancelled()) {
        if (!_fileClientCore) co_return Log::Error("Null file client!", this);
        try {
            _identifierShortner = co_await FileClientExtensions::LoadObjectFromJsonAsync<BundleIdentifierShortner>(
                _fileClientCore->FileClient(), _identifierShortnerKey, cancellationToken);
            co_return Initialize();
        } catch (const InternetNotReachableException&) {
            Log::Warning("Internet not reachable!");
        }
        co_await Seconds(2, cancellationToken);
    }
}

void ScriptableCrossPromoEvents::Initialize() {
    CrosspromoEvents::AddApplicationPauseListener(this, &ScriptableCrossPromoEvents::ApplicationPaused);
    _installTracker = CreateInstallTracker();
    if (_installTracker) CheckInstall();
    else Log::Error("Null install tracker!", this);
}

std::shared_ptr<IInstallTracker> ScriptableCrossPromoEvents::CreateInstallTracker() {
    return std::make_shared<AndroidFileInterfaceInstallTracker>();
}

Task<> ScriptableCrossPromoEvents::CheckInstall() {
    const bool isReady = co_await WaitAnalyticsReady();
    if (!isReady) co_return;
    std::optional<InstallTrackEntry> entry = co_await _installTracker->TryGetInstallTrackEntry();
    if (!entry) co_return Log::Info("Null track entry ");
    Log::Info("This app installed from " + entry->SenderApplication);
    SendInstallEvent(*entry);
}

void ScriptableCrossPromoEvents::ListenGameClick(GamesGroup::Pointer group, const ResolvedGameInfo& resolvedGameInfo,
                                                 const Customizer& customizer) {
    if (!GameInfoExtensions::TryOpenApp(*resolvedGameInfo.Info))
        Redirect(_coreBehaviour->Configuration, std::move(group), resolvedGameInfo, customizer);
}

Task<> ScriptableCrossPromoEvents::Redirect(CrossPromoConfiguration::Pointer crossPromoConfiguration,
                                            GamesGroup::Pointer group, ResolvedGameInfo resolvedGameInfo,
                                            Customizer customizer) {
    if (!crossPromoConfiguration || !group) throw std::invalid_argument(group ? "crossPromoConfiguration" : "group");
    using DynamicPropertiesExtensions::TryGetProperty;
    auto* link = TryGetProperty<StringDynamicProperty>(*resolvedGameInfo.Reference, _urlPropertyKey);
    if (!link) link = TryGetProperty<StringDynamicProperty>(*group, _urlPropertyKey);
    if (!link) link = TryGetProperty<StringDynamicProperty>(*crossPromoConfiguration, _urlPropertyKey);
    if (!link)
        co_return Log::Error("Group " + group->GroupKey + " and crosspromoconfig " +
                             crossPromoConfiguration->PublicName + " is missing property: " + _urlPropertyKey);

    const GameInfo& game = *resolvedGameInfo.Info;
    const std::string sender = customizer.FullPath();
    Log::Info("Click sender:" + sender + " Game:" + game.BundleIdentifier);
    if (_installTracker) {
        Task<> tracking =
            _installTracker->AddInstallTrackEntry(CrossPromoUtils::CreateTrackEntry(game.BundleIdentifier, customizer));
        for (int frames = Clock::Frames(LongestWaitForTracker); frames > 0 && !tracking.IsDone(); --frames)
            co_await NextFrame();
    }
    const std::string url = FillClickUrl(link->Value, game, sender);
    Log::Info("URL: " + url);
    OpenClickUrl(url);
    SendBatchesAsync();
    SendClickEvent(game, sender, customizer);
}

void ScriptableCrossPromoEvents::ListenImpression(const GamesGroup::Pointer&, const GameInfo& gameInfo,
                                                  const Customizer& customizer) {
    Impression(gameInfo, customizer);
}

void ScriptableCrossPromoEvents::Impression(const GameInfo& gameInfo, const Customizer& customizer) {
    if (!_identifierShortner) return Log::Error("Null identifier shortner!", this);
    const std::string sender = customizer.FullPath();
    if (std::string shortIdentifier;
        _identifierShortner->TryGetShortIdentifier(gameInfo.BundleIdentifier, shortIdentifier))
        _impressionBatcher.AddImpression(
            sender, CrossPromoUtils::GetABIndex(customizer.GetFullCustomizations(), sender), shortIdentifier);
    else Log::Error("Could not get short id for: " + gameInfo.BundleIdentifier + " !", this);
    if (!_sendBatch || _sendBatch->IsDone()) _sendBatch = QueueBatchSend();
}

void ScriptableCrossPromoEvents::ApplicationPaused(bool paused) {
    if (paused) SendBatchesAsync();
}

// Goes on after its scene has ended, so that the last impressions before a trip are not lost.
Task<> ScriptableCrossPromoEvents::QueueBatchSend() {
    co_await Seconds(6);
    co_await SendBatchesAsync();
}

Task<> ScriptableCrossPromoEvents::SendBatchesAsync() {
    const bool isReady = co_await WaitAnalyticsReady();
    if (isReady)
        for (const BundledImpressionData& bundle : _impressionBatcher.IterateImpressions()) SendImpression(bundle);
    _impressionBatcher.ClearImpressions();
}

Task<bool> ScriptableCrossPromoEvents::WaitAnalyticsReady() { co_return true; }

void ScriptableCrossPromoEvents::SendClickEvent(const GameInfo&, const std::string&, const Customizer&) {
    Log::Info("You should send click event to analytics!");
}

void ScriptableCrossPromoEvents::SendImpression(const BundledImpressionData&) {
    Log::Info("You should send impression bunlde to analytics!");
}

void ScriptableCrossPromoEvents::SendInstallEvent(const InstallTrackEntry&) {
    Log::Info("You should send install event to analytics!");
}

void ScriptableCrossPromoEvents::Describe(TypeBuilder<ScriptableCrossPromoEvents>& type) {
    type.Name("Game", "ScriptableCrossPromoEvents");
    type.Base<Component>();
    type.NeverSaved();
    type.Field("_identifierShortnerKey", &ScriptableCrossPromoEvents::_identifierShortnerKey);
    type.Field("_coreBehaviour", &ScriptableCrossPromoEvents::_coreBehaviour);
    type.Field("_fileClientCore", &ScriptableCrossPromoEvents::_fileClientCore);
    type.Field("_urlPropertyKey", &ScriptableCrossPromoEvents::_urlPropertyKey);
}
template struct Registered<ScriptableCrossPromoEvents>;
