#include "engine/device/Device.h"
#include <cstdio>
#include <stdexcept>
#include "engine/core/Clock.h"
#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/device/App.h"
#include "engine/device/Files.h"
#include "engine/device/json/Json.h"
#include "engine/scene/Assets.h"

namespace engine {

static Date dateAtStart;

/// Of a driven game, so that none of its days ends in the middle of a test that happens to run at night.
static const Date MorningOfAnyDay = Date::Of(2029, 6, 1, 8, 0, 0, Date::Kind::Local);

static Date DateOfDevice() {
    const std::string& text = Device::Current().date;
    Date start = dateAtStart;
    if (!text.empty()) {
        int year, month, day, hour = 0, minute = 0, end = 0;
        if (std::sscanf(text.c_str(), "%d-%d-%d%n %d:%d%n", &year, &month, &day, &end, &hour, &minute, &end) < 3 ||
            text[static_cast<size_t>(end)])
            throw std::invalid_argument("the device's date should be like 2030-05-01 12:00, not " + text);
        start = Date::Of(year, month, day, hour, minute, 0, Date::Kind::Local);
    }
    return start + Clock::Frame() * Date::Second / 60;
}

static const bool isDeviceAnAsset = Assets::AddLoader(
    TypeOf<Device>(), [](const std::string& name) -> Asset* { return name == "Device" ? new Device : nullptr; });

Device& Device::Current() {
    static Ref<Device> current = Assets::Load<Device>("Device");
    return *current;
}

/// Takes each value that fits, and names the others. A screen without a safe area is safe all over; without dots per
/// inch it is as high as the one before.
static void TakeValues(Device& device, const std::string& file) {
    const float inches = device.screen.y / device.dpi;
    auto run = [&](const std::string& name, auto action) {
        try {
            action();
        } catch (const std::exception& error) {
            Log::Error("The device file " + file + " is wrong: " + name + error.what());
        }
    };
    run("", [&] {
        JsonValue values = Json::Read<JsonValue>(Files::ReadText(file));
        auto* members = values.As<JsonValue::Map>();
        if (!members) throw std::invalid_argument("it is no map");
        for (const auto& member : *members) {
            run(member.first + ": ", [&] {
                if (!TypeOf(device).Field(member.first)) throw std::invalid_argument("a device has no such value");
                Json::ReadOver(Json::Write(JsonValue{JsonValue::Map{member}}), device);
            });
        }
        if (values.Find("screen") && !values.Find("safeArea"))
            device.safeArea = {0, 0, device.screen.x, device.screen.y};
        if (values.Find("screen") && !values.Find("dpi")) device.dpi = device.screen.y / inches;
    });
}

void Device::Start(const std::string& file) {
    Device& device = Current();
    if (!file.empty()) TakeValues(device, file);
    if (!Files::FolderExists(Files::Persistent())) device.freeMB = 0;  // nothing can be kept, as on a full disk
    Date::TakeFrom(nullptr);
    dateAtStart = App::isDriven ? MorningOfAnyDay : Date::Now();
    if (!App::isDriven && device.date.empty()) return;
    Date::TakeFrom(DateOfDevice);
    try {
        Date::Now();
    } catch (const std::invalid_argument& error) {
        Log::Error(error.what());
        device.date.clear();
    }
}

void Device::ShowOn(Vec2 pixels) {
    Vec2 scale{pixels.x / screen.x, pixels.y / screen.y};
    auto resize = [&](Rect& area) {
        area = {area.x * scale.x, area.y * scale.y, area.width * scale.x, area.height * scale.y};
    };
    resize(safeArea);
    for (Rect& cutout : cutouts) resize(cutout);
    dpi *= scale.y;
    screen = pixels;
}

static void Describe(TypeBuilder<DeviceHub>& type) {
    type.Name("Engine", "DeviceHub");
    type.Field("folder", &DeviceHub::folder);
    type.Field("behaviour", &DeviceHub::behaviour);
}

static void Describe(TypeBuilder<DeviceAdNetwork>& type) {
    type.Name("Engine", "DeviceAdNetwork");
    type.Field("starts", &DeviceAdNetwork::starts);
    type.Field("after", &DeviceAdNetwork::after);
    type.Field("thread", &DeviceAdNetwork::thread);
    type.Field("filmSeconds", &DeviceAdNetwork::filmSeconds);
    type.Field("rewarded", &DeviceAdNetwork::rewarded);
    type.Field("interstitial", &DeviceAdNetwork::interstitial);
    type.Field("banner", &DeviceAdNetwork::banner);
}

static void Describe(TypeBuilder<DeviceAds>& type) {
    type.Name("Engine", "DeviceAds");
    type.Field("mediation", &DeviceAds::mediation);
    type.Field("direct", &DeviceAds::direct);
    type.Field("gated", &DeviceAds::gated);
}

static void Describe(TypeBuilder<DeviceRemoteConfig>& type) {
    type.Name("Engine", "DeviceRemoteConfig");
    type.Field("fetch", &DeviceRemoteConfig::fetch);
    type.Field("after", &DeviceRemoteConfig::after);
    type.Field("file", &DeviceRemoteConfig::file);
}

void Device::Describe(TypeBuilder<Device>& type) {
    type.Name("Engine", "Device");
    type.Base<Asset>();
    type.Field("app", &Device::app);
    type.Field("platform", &Device::platform);
    type.Field("model", &Device::model);
    type.Field("os", &Device::os);
    type.Field("apiLevel", &Device::apiLevel);
    type.Field("memoryMB", &Device::memoryMB);
    type.Field("freeMB", &Device::freeMB);
    type.Field("language", &Device::language);
    type.Field("network", &Device::network);
    type.Field("date", &Device::date);
    type.Field("screen", &Device::screen);
    type.Field("dpi", &Device::dpi);
    type.Field("safeArea", &Device::safeArea);
    type.Field("cutouts", &Device::cutouts);
    type.Field("acceleration", &Device::acceleration);
    type.Field("packages", &Device::packages);
    type.Field("hub", &Device::hub);
    type.Field("review", &Device::review);
    type.Field("delivery", &Device::delivery);
    type.Field("analytics", &Device::analytics);
    type.Field("ads", &Device::ads);
    type.Field("remoteConfig", &Device::remoteConfig);
    type.Field("tester", &Device::tester);
}

}

template struct Registered<engine::DeviceHub>;
template struct Registered<engine::DeviceAdNetwork>;
template struct Registered<engine::DeviceAds>;
template struct Registered<engine::DeviceRemoteConfig>;
template struct Registered<engine::Device>;
