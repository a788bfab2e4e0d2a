#include "game/services/ads/drivers/AdInbox.h"
#include "engine/scene/tasks/MainThread.h"

AdInbox::AdInbox(IAdNetwork& network, IAdNetwork::Listener onMainThread)
    : receiver(std::make_shared<IAdNetwork::Listener>(std::move(onMainThread))) {
    network.Listen([weak = std::weak_ptr(receiver)](const AdAnswer& answer) {
        auto deliver = [weak, answer] {
            if (auto listener = weak.lock()) (*listener)(answer);
        };
        if (engine::MainThread::IsThis()) deliver();
        else engine::MainThread::Post(deliver);
    });
}
