#include "engine/render/gl/DrawQueue.h"
#include <algorithm>
#include <utility>
#include <vector>
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/Changes.h"
#include "engine/render/gl/Gl.h"
#include "engine/render/gl/QuadBuffer.h"

namespace engine {

static std::vector<DrawQueue::Order> waitingOrders, lastOrders;
static std::vector<std::unique_ptr<QuadBuffer>> spareBuffers;
static bool isPictureBegun = false;
static PixelBoxes lastParts;

bool DrawQueue::Order::operator==(const Order& other) const {
    return target == other.target && area == other.area && color == other.color && halfView == other.halfView &&
           copy == other.copy && !quads == !other.quads && (!quads || *quads == *other.quads);
}

std::unique_ptr<QuadBuffer> DrawQueue::TakeBuffer() {
    if (spareBuffers.empty()) return std::make_unique<QuadBuffer>();
    std::unique_ptr<QuadBuffer> buffer = std::move(spareBuffers.back());
    spareBuffers.pop_back();
    return buffer;
}

void DrawQueue::GiveBack(std::unique_ptr<QuadBuffer> buffer) {
    if (!buffer) return;
    buffer->Clear();
    spareBuffers.push_back(std::move(buffer));
}

static PixelBox WholeOf(const RenderTarget& target) { return {0, 0, target.Width(), target.Height()}; }

/// Only that part of it which lies in the box.
static void CarryOut(const DrawQueue::Order& order, const PixelBox& box) {
    const PixelBox area = PixelBox::Around(order.area), part = area.Within(box);
    if (part.IsEmpty()) return;
    order.target->Bind();
    if (order.copy) {
        glBindTexture(GL_TEXTURE_2D, order.copy);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, part.left, part.bottom, part.left, part.bottom, part.Width(),
                            part.Height());
        return;
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(part.left, part.bottom, part.Width(), part.Height());
    if (order.quads) {
        glViewport(area.left, area.bottom, area.Width(), area.Height());
        if (part == area) order.quads->Draw(*order.target, order.halfView, part);
        else order.quads->DrawWithin(part, *order.target, order.area, order.halfView);
    } else {
        const Color& color = order.color;
        glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glDisable(GL_SCISSOR_TEST);
}

static void Empty(std::vector<DrawQueue::Order>& orders) {
    for (DrawQueue::Order& order : orders) DrawQueue::GiveBack(std::move(order.quads));
    orders.clear();
}

void DrawQueue::Add(Order order) {
    if (order.quads && order.quads->IsEmpty()) return GiveBack(std::move(order.quads));
    waitingOrders.push_back(std::move(order));
    if (!isPictureBegun) CatchUp();
}

void DrawQueue::CatchUp() {
    if (waitingOrders.empty()) return;
    for (const Order& order : waitingOrders) CarryOut(order, WholeOf(*order.target));
    Empty(waitingOrders);
    Distrust();
}

void DrawQueue::BeginPicture() { isPictureBegun = true; }

bool DrawQueue::FinishPicture(const RenderTarget& picture) {
    isPictureBegun = false;
    lastParts.Clear();
    if (!isTrusted || waitingOrders != lastOrders) {
        static Changes changes;
        const bool isPartly = isTrusted && changes.Find(waitingOrders, lastOrders);
        for (const Order& order : waitingOrders) {
            if (isPartly)
                for (const PixelBox& box : changes.In(*order.target)) CarryOut(order, box);
            else CarryOut(order, WholeOf(*order.target));
        }
        if (isPartly) lastParts.Add(changes.In(picture));
        else lastParts.Add(WholeOf(picture));
        std::swap(waitingOrders, lastOrders);
        isTrusted = true;
    }
    Empty(waitingOrders);
    return !lastParts.IsEmpty();
}

const PixelBoxes& DrawQueue::DrawnParts() { return lastParts; }

int DrawQueue::DrawCalls() {
    int calls = 0;
    for (const Order& order : lastOrders) calls += order.quads ? order.quads->DrawCalls() : 0;
    return calls;
}

float DrawQueue::DrawnPixels() {
    float pixels = 0;
    for (const Order& order : lastOrders) {
        const float area = order.area.width * order.area.height;
        if (order.quads) pixels += order.quads->Cover(order.halfView) * area;
        else if (order.copy) pixels += area;
    }
    return pixels;
}

}
