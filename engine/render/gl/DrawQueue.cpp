#include "engine/render/gl/DrawQueue.h"
#include <algorithm>
#include <utility>
#include <vector>
#include "engine/render/RenderTarget.h"
#include "engine/render/gl/Gl.h"
#include "engine/render/gl/QuadBuffer.h"

namespace engine {

static std::vector<DrawQueue::Order> waitingOrders, lastOrders;
static std::vector<std::unique_ptr<QuadBuffer>> spareBuffers;
static bool isPictureBegun = false;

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

static void CarryOut(const DrawQueue::Order& order) {
    auto whole = [](float pixels) { return static_cast<int>(pixels); };
    const int x = whole(order.area.x), y = whole(order.area.y), width = whole(order.area.width),
              height = whole(order.area.height);
    order.target->Bind();
    if (order.quads) {
        glViewport(x, y, width, height);
        order.quads->Draw(*order.target, order.halfView);
    } else if (order.copy) {
        glBindTexture(GL_TEXTURE_2D, order.copy);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, x, y, width, height);
    } else {
        const Color& color = order.color;
        glEnable(GL_SCISSOR_TEST);
        glScissor(x, y, width, height);
        glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
        glClear(GL_COLOR_BUFFER_BIT);
        glDisable(GL_SCISSOR_TEST);
    }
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
    std::ranges::for_each(waitingOrders, CarryOut);
    Empty(waitingOrders);
    Distrust();
}

void DrawQueue::BeginPicture() { isPictureBegun = true; }

bool DrawQueue::FinishPicture() {
    isPictureBegun = false;
    const bool isNew = !isTrusted || waitingOrders != lastOrders;
    if (isNew) {
        std::ranges::for_each(waitingOrders, CarryOut);
        std::swap(waitingOrders, lastOrders);
        isTrusted = true;
    }
    Empty(waitingOrders);
    return isNew;
}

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
