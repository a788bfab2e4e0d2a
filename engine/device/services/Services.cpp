#include "engine/device/services/Services.h"
#include <algorithm>
#include <stdexcept>
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/services/AnalyticsStandIn.h"
#include "engine/device/services/HubStandIn.h"
#include "engine/device/services/IAssetDelivery.h"
#include "engine/device/services/IPackages.h"
#include "engine/device/services/IReviewWindow.h"
#include "engine/device/services/IStorePages.h"
#include "engine/device/services/RemoteConfigStandIn.h"
#include "engine/scene/frame/Steps.h"
#include "engine/scene/tasks/TaskSource.h"

namespace engine {

namespace {

struct PackagesStandIn : IPackages {
    bool IsInstalled(std::string_view id) override {
        return id == Device::Current().app || std::ranges::count(Device::Current().packages, id) > 0;
    }
    void Launch(std::string_view id) override {
        if (!IsInstalled(id)) throw std::runtime_error("There is no app " + std::string(id));
        Log::Info("Launched " + std::string(id));
    }
};

struct StorePagesStandIn : IStorePages {
    void Open(std::string_view id) override { Log::Info("Opened the store page of " + std::string(id)); }
};

struct ReviewStandIn : IReviewWindow {
    Task<std::string> Request() override {
        TaskSource<std::string> answer;
        const std::string& review = Device::Current().review;
        if (review == "done") answer.Succeed("review");
        else if (review == "noInfo") answer.Succeed();
        else if (review == "failed")
            answer.Fail(std::make_exception_ptr(std::runtime_error("The store has no review window")));
        return answer.GetTask();  // "never" stays open
    }
    /// It covers the game for a moment, and the phone says so, although the frames go on.
    Task<> Launch(std::string info) override {
        Log::Info("Showed the review window");
        Steps::Focus(false);
        Steps::Pause(true);
        co_await Seconds(1);
        Steps::Pause(false);
        Steps::Focus(true);
    }
};

struct DeliveryStandIn : IAssetDelivery {
    Task<std::string> Request(std::string name) override {
        TaskSource<std::string> answer;
        const std::string& delivery = Device::Current().delivery;
        if (delivery == "done") answer.Succeed(Files::FindContent(name));
        else if (delivery == "failed") answer.Succeed();
        return answer.GetTask();
    }
};

template <class T> T& TheOnly() {
    static T standIn;
    return standIn;
}

}

IAnalytics& Services::Analytics() { return TheOnly<AnalyticsStandIn>(); }
IRemoteConfig& Services::RemoteConfig() { return TheOnly<RemoteConfigStandIn>(); }
IPackages& Services::Packages() { return TheOnly<PackagesStandIn>(); }
IStorePages& Services::StorePages() { return TheOnly<StorePagesStandIn>(); }
IReviewWindow& Services::ReviewWindow() { return TheOnly<ReviewStandIn>(); }
IAssetDelivery& Services::AssetDelivery() { return TheOnly<DeliveryStandIn>(); }
IFileServiceHost& Services::FileServiceHost() { return TheOnly<HubStandIn>(); }

}
