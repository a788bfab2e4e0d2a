#pragma once
#include <string>
#include <vector>
#include "game/core/sockets/ZDResponse.h"
#include "game/kit/Voice.h"

class ZDEInstantiateParticleSystem;

/// A socket that turns a plain shard of ice into a figure, drawn by lot. A figure stays what it is.
class ZDCFairyRuneShardTransform : public ZDResponse {
public:
    struct ZDCAllowIce {
        std::string allowedItems;  // a word in the shard's name

        static void Describe(TypeBuilder<ZDCAllowIce>& type);
    };

    std::vector<ZDCAllowIce> ices;
    Ref<ZDSocket> iceSocket;  // stored only
    std::vector<Ref<Sprite>> iceFigures;
    int iceFigureIndex = 0;
    Ref<ZDEInstantiateParticleSystem> psPos, smokePsPos;
    Ref<Sprite> defaultSprite;  // of a plain shard
    Ref<AudioClip> sound;

    const ZDCAllowIce* CheckIce(const std::string& icename) const;

protected:
    void OnReceivedObject(Object* sender, ZDDraggableObject* draggable) override;
    void OnRemovedObject(Object* sender, ZDDraggableObject* draggable) override;

private:
    Kit::Voice ac;

    static void Describe(TypeBuilder<ZDCFairyRuneShardTransform>& type);
    friend TypeAccess;
};
