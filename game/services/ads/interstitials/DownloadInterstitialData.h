#pragma once
#include <string>
#include "engine/scene/Component.h"
#include "engine/scene/tasks/CancelSource.h"
#include "engine/scene/tasks/Task.h"
#include "game/core/Engine.h"

class ShowInterstitialBehaviour;

/// Asks the server after how many taps on room arrows an interstitial comes.
class DownloadInterstitialData : public Component {
public:
    struct UIPopUpFakeLoadingData {
        int roomCounter = 0;

        static void Describe(TypeBuilder<UIPopUpFakeLoadingData>& type);
    };

    int defaultInterstitialRoomCounter = 5;  // when the server has no record

    Task<> SetRoomCounter();
    Task<int> DownloadInterstitialRoomCounter();

protected:
    void Wake() override { SetRoomCounter(); }
    void OnDestroyed() override { _getDataTokenSource.Cancel(); }

private:
    Ref<ShowInterstitialBehaviour> _showInterstitialBehaviour;
    std::string _projectName, _featureName;
    CancelSource _getDataTokenSource;

    static void Describe(TypeBuilder<DownloadInterstitialData>& type);
    friend TypeAccess;
};
