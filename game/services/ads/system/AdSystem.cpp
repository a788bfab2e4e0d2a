#include "game/services/ads/system/AdSystem.h"
#include "engine/core/Log.h"
#include "engine/scene/tasks/Cancelled.h"
#include "game/services/ads/system/AdSystemInitializerAttribute.h"
#include "game/services/ads/system/AppPlayingTokenSource.h"
#include "game/services/ads/system/LoadAdSystem.h"

namespace {
/// Null for a record that is wrong, which is logged, and for an installer that does not want to run here.
std::shared_ptr<IInitializeAdSystem> UsableInstaller(const AdSystemInitializerAttribute& record) {
    const std::string& type = record.Type->cppName;
    if (record.isAbstract || !record.create) {
        Log::Error("Type " + type + " passed to AdSystemInitializerAttribute " +
                   (record.isAbstract ? "should not be abstract!" : "does not inherit IInitializeAdSystem"));
        return nullptr;
    }
    std::shared_ptr<IInitializeAdSystem> installer;
    Log::Try([&] { installer = record.create(); });
    if (!installer)
        Log::Error("Failed to create instance of " + type + " make sure it have a parameterless constructor.");
    auto* validator = dynamic_cast<IValidateAdSystem*>(installer.get());
    return validator && !validator->ShouldUse() ? nullptr : installer;
}
}

AdSystem& AdSystem::Instance() {
    static AdSystem* system = new AdSystem;  // never freed: a network's thread may call back while the app ends
    return *system;
}

Task<> AdSystem::InstallAsync() {
    AdSystem& system = Instance();
    if (AdSystemInitializerAttribute::Declared().empty()) {
        Log::Error("Could not find AdSystemInitializerAttribute");
        system.InitState = InitializeState::NoSdks;
        co_return;
    }
    Installers installers;
    for (const AdSystemInitializerAttribute& record : AdSystemInitializerAttribute::Declared())
        if (auto installer = UsableInstaller(record)) installers.emplace_back(installer, record.NetworkName);
    if (installers.empty()) {
        Log::Error("No valid ad systems!");
        system.InitState = InitializeState::NoSdks;
        system._ads.clear();
        co_return;
    }
    std::unique_ptr<AppPlayingTokenSource> whileAppRuns = AppPlayingTokenSource::Create();
    Log::Info("AdSystem initializing!");
    Task<bool> initializing = system.InitializeAsync(installers, whileAppRuns->Token());
    co_await initializing;
}

Task<bool> AdSystem::InitializeAsync(Installers installers, CancelToken token) {
    _ads.clear();
    InitState = InitializeState::Initializing;
    try {
        for (const auto& [installer, networkName] : installers) {
            Task<> installing = Install(installer, networkName, token);
            co_await installing;
        }
        for (const auto& ad : _ads) ad->LoadStateChanged.Add(this, &AdSystem::LoadStateChanged);
        OnInitialized.Raise();
        Log::Info("AdSystem initialized!");
        InitState = InitializeState::Initialized;
    } catch (const Cancelled&) {
        InitState = InitializeState::Canceled;
    } catch (...) {
        Log::Exception(std::current_exception());
        _ads.clear();
        InitState = InitializeState::Failed;
    }
    co_return InitState == InitializeState::Initialized;
}

// A network that fails costs only its own units.
Task<> AdSystem::Install(std::shared_ptr<IInitializeAdSystem> installer, std::string networkName, CancelToken token) {
    try {
        Log::Info("Initializing " + networkName);
        Task<AdList> starting = installer->InitializeAsync(token);
        AdList units = co_await starting;
        if (token.IsCancelled()) throw Cancelled();
        for (const auto& ad : units) {
            ad->NetworkName = networkName;
            _ads.push_back(ad);
            LoadAdSystem::Initialize(ad);
        }
    } catch (const Cancelled&) {
        throw;
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

int AdSystem::GetPriority(const std::shared_ptr<IAd>& ad) const {
    auto entry = _priorityData.find(ad);
    return entry == _priorityData.end() ? 0 : entry->second;
}

void AdSystem::SetPriority(const std::shared_ptr<IAd>& ad, int value) {
    if (!ad) return;
    _priorityData[ad] = value;
    RefreshState.Raise();
}

void AdSystem::SetActive(const std::shared_ptr<IAd>& ad, bool active) {
    if (!ad || ad->Enabled() == active) return;
    ad->SetEnabled(active);
    RefreshState.Raise();
}
