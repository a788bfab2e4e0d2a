#include "game/toys/excavation/ZDEBucketForDinos.h"
#include <algorithm>
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/core/identifiers/ZDIdentifier.h"
#include "game/core/objects/ZDDraggableObject.h"
#include "game/core/sharing/ZDSharing.h"
#include "game/core/sockets/ZDSocket.h"
#include "game/kit/Objects.h"
#include "game/toys/excavation/ZDEDinoBones.h"

void ZDEBucketForDinos::Start() {
    if (!Fill(socket)) return;
    socket->OnReceivedObject.Add(this, &ZDEBucketForDinos::HandleReceive);
    socket->OnRemovedObject.Add(this, &ZDEBucketForDinos::HandleRemoved);
    ZDSharing::Instance().onBeforeSave.Add(this, &ZDEBucketForDinos::HandleBeforeSave);
    ZDSharing::Instance().onAfterSave.Add(this, &ZDEBucketForDinos::WashAll);
    WashAll();
}

ZDEBucketForDinos::ExceptionScaling* ZDEBucketForDinos::GetException(const ZDIdentifier* identifier) {
    auto found = std::ranges::find_if(exceptions, [&](const ExceptionScaling& each) {
        return identifier && each.exceptionItem.ObjectID == identifier->ID;
    });
    return found == exceptions.end() ? nullptr : &*found;
}

void ZDEBucketForDinos::HandleReceive(Object*, ZDDraggableObject* draggable) {
    if (ExceptionScaling* size = GetException(draggable->Owner().Get<ZDIdentifier>()))
        draggable->Place().SetScale(size->scaling);  // until it leaves: no socket lets a thing go in another size
    WashAll();
}

void ZDEBucketForDinos::HandleRemoved(Object*, ZDDraggableObject* draggable) {
    if (Ref<ZDEDinoBones> bone = draggable ? draggable->Owner().Get<ZDEDinoBones>() : nullptr) bone->StopWashing();
}

void ZDEBucketForDinos::HandleBeforeSave() {
    Kit::EachBelow<ZDEDinoBones>(&Owner(), Inactive::Skip, [](ZDEDinoBones& bone) { bone.StopWashing(); });
}

void ZDEBucketForDinos::WashAll() {
    Kit::EachBelow<ZDEDinoBones>(&Owner(), Inactive::Skip, [](ZDEDinoBones& bone) {
        bone.StopWashing();
        bone.StartWashing();
    });
}

void ZDEBucketForDinos::ExceptionScaling::Describe(TypeBuilder<ExceptionScaling>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBucketForDinos+ExceptionScaling");
    type.Field("scaling", &ExceptionScaling::scaling);
    type.Field("exceptionItem", &ExceptionScaling::exceptionItem);
    type.Field("defaultScale", &ExceptionScaling::defaultScale);
}
template struct Registered<ZDEBucketForDinos::ExceptionScaling>;

void ZDEBucketForDinos::Describe(TypeBuilder<ZDEBucketForDinos>& type) {
    type.Name("Game", "Zandrel.Extensions.ZDEBucketForDinos");
    type.Base<ZDBehaviour>();
    type.Field("exceptions", &ZDEBucketForDinos::exceptions);
}
template struct Registered<ZDEBucketForDinos>;
