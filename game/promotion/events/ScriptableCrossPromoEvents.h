#pragma once
#include <optional>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/promotion/data/BundleIdentifierShortner.h"
#include "game/promotion/data/ResolvedGameInfo.h"
#include "game/promotion/events/ImpressionBatcher.h"
#include "game/promotion/installs/IInstallTracker.h"

class CrossPromoCoreBehaviour;
class FileClientCore;
class ParentalViewSystem;

/// Where banners and screens report what was seen and tapped. A tap opens the game or its link; impressions are sent
/// in batches. At its start it looks whether this app was installed through a tap in another of the maker's apps.
/// This class only logs the events: a subclass sends them to analytics.
class ScriptableCrossPromoEvents : public Component {
public:
    std::string _identifierShortnerKey = "BundleIdentifierShortner.json";
    Ref<CrossPromoCoreBehaviour> _coreBehaviour;
    Ref<FileClientCore> _fileClientCore;
    /// The option that holds a tap's link: a web address, or "store://PACKAGE" for a page of the device's store.
    std::string _urlPropertyKey = "click_url";

    std::shared_ptr<::ParentalViewSystem> ParentalViewSystem;  // put here by `ParentalViewLoader`

    /// The caller shows the parental gate first.
    void ListenGameClick(GamesGroup::Pointer group, const ResolvedGameInfo& resolvedGameInfo,
                         const Customizer& customizer);
    void ListenImpression(const GamesGroup::Pointer& group, const GameInfo& gameInfo, const Customizer& customizer);
    Task<> Redirect(CrossPromoConfiguration::Pointer crossPromoConfiguration, GamesGroup::Pointer group,
                    ResolvedGameInfo resolvedGameInfo, Customizer customizer);
    void Impression(const GameInfo& gameInfo, const Customizer& customizer);

protected:
    virtual Task<bool> WaitAnalyticsReady();  // false: it never will be, and what waits for it is dropped
    virtual void SendClickEvent(const GameInfo& gameInfo, const std::string& sender, const Customizer& customizer);
    virtual void SendImpression(const BundledImpressionData& data);
    virtual void SendInstallEvent(const InstallTrackEntry& trackEntry);
    virtual std::shared_ptr<IInstallTracker> CreateInstallTracker();

    void Start() override { PlayModeEnable(_tokenSource.Token()); }
    void OnDestroyed() override { _tokenSource.Cancel(); }

private:
    std::optional<BundleIdentifierShortner> _identifierShortner;
    CancelSource _tokenSource;
    std::shared_ptr<IInstallTracker> _installTracker;
    ImpressionBatcher _impressionBatcher;
    std::optional<Task<>> _sendBatch;

    Task<> PlayModeEnable(CancelToken cancellationToken);
    void Initialize();
    Task<> CheckInstall();
    void ApplicationPaused(bool paused);
    Task<> QueueBatchSend();
    Task<> SendBatchesAsync();

    static void Describe(TypeBuilder<ScriptableCrossPromoEvents>& type);
    friend TypeAccess;
};
