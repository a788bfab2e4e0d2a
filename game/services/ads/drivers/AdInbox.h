#pragma once
#include <memory>
#include "game/services/ads/networks/IAdNetwork.h"

/// Brings the answers of a network to the main thread, in their order, for as long as it lives.
class AdInbox {
public:
    AdInbox(IAdNetwork& network, IAdNetwork::Listener onMainThread);

private:
    std::shared_ptr<IAdNetwork::Listener> receiver;
};
