#include "Classes/View/Widget/ViewHelper.h"

#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/base/Text.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

#include <cmath>
#include <memory>

using engine::Size;
using engine::Sprite;
using engine::Touch;
using engine::Vec2;
using Quorvane::Number;

namespace {

void dropLastCharacter(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

void showWeapon(const std::string& own, int rarity, const char* sheet, const char* pattern, Sprite* sprite) {
    if (!own.empty()) return sprite->setTexture(ImageStore::getImage(own));
    engine::SpriteFrameCache* frames = engine::SpriteFrameCache::getInstance();
    frames->addSpriteFramesWithFile(sheet);
    sprite->setSpriteFrame(Number::format(rarity, pattern));
}

}  // namespace

// ---- Texts that are too long ----

float ViewHelper::getStringCount(const std::string& text) {
    std::u16string units;
    if (!engine::utf8ToUtf16(text, units)) return -1;
    float count = 0;
    for (char16_t unit : units) {
        const bool isNarrow = (unit >= 0x20 && unit <= 0x7E) || (unit >= 0xFF61 && unit <= 0xFF9F);
        count += isNarrow ? 0.5f : 1;
    }
    return count;
}

std::string ViewHelper::stringShorten(const std::string& text, float most) {
    if (getStringCount(text) <= most) return text;
    std::string cut = text;
    while (!cut.empty() && getStringCount(cut) > most - 1) dropLastCharacter(cut);
    return cut + "…";
}

void ViewHelper::unitLabelShorten(engine::Label* label, float width) {
    const Size dimensions = label->getDimensions();
    label->setDimensions(0, 0);
    if (label->getContentSize().width > width) {
        const float room = width - label->getSystemFontSize();
        std::string text = label->getString();
        while (!text.empty() && label->getContentSize().width > room) {
            dropLastCharacter(text);
            label->setString(text);
        }
        label->setString(text + "…");
    }
    label->setDimensions(dimensions.width, dimensions.height);
}

void ViewHelper::unitLabelShortenScale(engine::Label* label, float width) {
    const Size dimensions = label->getDimensions();
    label->setDimensions(0, dimensions.height);
    const float whole = label->getContentSize().width;
    if (whole > width) label->setScaleX(width / whole);
    label->setDimensions(dimensions.width, dimensions.height);
}

// ---- Touches ----

void ViewHelper::applyTouchEvent(engine::Sprite* sprite, std::function<void()> tap,
                                 std::function<void()> longPress) {
    constexpr const char* kTimer = "ViewHelper::applyTouchEvent";
    constexpr float kHoldSeconds = 0.5f, kHoldGap = 20, kTapGap = 50;
    struct Press {
        bool raised = false, cancelled = false;  // held long enough; taken away
    };
    auto press = std::make_shared<Press>();
    auto strays = [](const Touch* touch, float gap) {
        const Vec2 way = touch->getLocation() - touch->getStartLocation();
        return std::fabs(way.x) > gap || std::fabs(way.y) > gap;
    };
    auto scheduler = [] { return engine::Director::getInstance()->getScheduler(); };
    auto* listener = engine::TouchListener::create();
    listener->onTouchBegan = [=](Touch* touch, engine::Event*) {
        *press = {};
        engine::Node* parent = sprite->getParent();
        if (!parent ||
            !sprite->getBoundingBox().containsPoint(parent->convertToNodeSpace(touch->getLocation())))
            return false;
        auto held = [=](float) {
            press->raised = true;
            if (longPress) longPress();
        };
        scheduler()->schedule(sprite, kTimer, held, 0.1f, 0, kHoldSeconds);
        return true;
    };
    listener->onTouchMoved = [=](Touch* touch, engine::Event*) {
        if (strays(touch, kHoldGap)) scheduler()->unschedule(sprite, kTimer);
    };
    listener->onTouchEnded = [=](Touch* touch, engine::Event*) {
        scheduler()->unschedule(sprite, kTimer);
        if (!press->raised && !press->cancelled && !strays(touch, kTapGap) && tap) tap();
    };
    listener->onTouchCancelled = [=](Touch*, engine::Event*) {
        scheduler()->unschedule(sprite, kTimer);
        press->cancelled = true;
    };
    sprite->getEventDispatcher()->addListener(listener, sprite);
}

// ---- Weapons ----

void ViewHelper::setAccessorIcon(WeaponModel* weapon, Sprite* sprite) {
    showWeapon(weapon->getImageFileName(), weapon->getRarity(),
               "00_common/accessorUI/accessor_icon/accessor_icon.plist", "bgi_accessor_thumbnail_%d.png",
               sprite);
}

void ViewHelper::setAccessorIconSmall(WeaponModel* weapon, Sprite* sprite) {
    showWeapon(weapon->getSmallImageFileName(), weapon->getRarity(),
               "00_common/accessorUI/accessor_icon/accessor_icon_small.plist",
               "bgi_accessor_thumbnail_samall_%d.png", sprite);
}
