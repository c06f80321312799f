/*
 * Turns drawing calls into a flat list of items, each with its transform, scheme and the bounds in
 * which it can leave colour. Fills, strokes, texts and pictures go through add, which drops what
 * falls outside the clip. Scopes go through enter, which saves the state and may open a group; pop
 * restores the state and settles the group's bounds from what was recorded inside. Scopes must
 * therefore end innermost first.
 */
#include "Platform/UI/Drawing/Canvas.hpp"

namespace platform {
namespace {

// A blur of this radius reaches about twice as far.
Rect withShadow(const Rect& ink, const Shadow& shadow) {
    return ink.united(ink.offset(shadow.offset).inset(-2 * shadow.radius));
}

}  // namespace

void Canvas::add(DisplayList::Drawing drawing, const Rect& ink) {
    Rect bounds = state.transform.apply(ink).intersection(state.clip);
    if (!bounds.empty()) list.items.emplace_back(std::move(drawing), state.transform, state.scheme, bounds);
}

void Canvas::fill(const Path& path, const Paint& paint) {
    if (paint.visible()) add(DisplayList::Fill{path, paint}, path.bounds());
}

// On a shape or with round joins a width of 4 reaches 3, otherwise 16.
void Canvas::stroke(const Path& path, const Paint& paint, const Stroke& stroke) {
    // A mitred corner may reach further out than half the line; four widths cover all but needles.
    double reach = stroke.width * (path.isShape() || stroke.join == LineJoin::round ? 0.75 : 4);
    if (paint.visible() && stroke.width > 0)
        add(DisplayList::Outline{path, paint, stroke}, path.bounds().inset(-reach));
}

void Canvas::text(std::shared_ptr<const Paragraph> paragraph, Point origin, const Paint& paint) {
    // Taken first, as the paragraph is moved from below.
    Rect ink = paragraph->ink().offset(origin);
    add(DisplayList::Text{std::move(paragraph), origin, paint}, ink);
}

void Canvas::picture(Picture::Ref picture, const Rect& frame, std::optional<Color> tint, Tinting tinting) {
    if (picture) add(DisplayList::Image{std::move(picture), frame, tint, tinting}, frame);
}

DisplayList Canvas::soFar() const {
    DisplayList seen = list;
    const Rect& whole = outer.empty() ? state.clip : outer.front().clip;
    auto close = [&](const State& open) {
        if (!open.group) return;
        DisplayList::Item& group = seen.items[open.group - 1];
        // The final extent isn't known while the group is open, so it gets the outermost clip.
        group.bounds = whole;
        if (std::holds_alternative<DisplayList::Mask>(group.drawing) && !open.masked)
            seen.items.push_back({DisplayList::Masked{}, {}, open.scheme, whole});
        seen.items.push_back({DisplayList::Pop{}, {}, open.scheme, whole});
    };
    // Innermost first, so that each Pop ends the group opened last.
    close(state);
    for (std::size_t i = outer.size(); i-- > 0;) close(outer[i]);
    return seen;
}

void Canvas::append(const DisplayList& picture) {
    if (hidden()) return;
    // Items cut down to nothing stay, unlike in add: dropping one could part a group's opening
    // from its Pop.
    for (DisplayList::Item item : picture.items) {
        item.bounds = state.transform.apply(item.bounds).intersection(state.clip);
        item.transform = state.transform * item.transform;
        list.items.push_back(std::move(item));
    }
}

Canvas::Scope Canvas::enter(std::optional<DisplayList::Drawing> group) {
    outer.push_back(state);
    state.group = state.masked = 0;
    if (group && !hidden()) {
        list.items.push_back({std::move(*group), state.transform, state.scheme, {}});
        // One more than the index, so that 0 means no group. An opener at index 4 gives 5, which
        // is also where its content starts.
        state.group = list.items.size();
    }
    return Scope(this);
}

Canvas::Scope Canvas::transform(const Transform& by) {
    Scope scope = enter();
    state.transform = state.transform * by;
    if (!state.transform.invertible()) state.clip = {};
    return scope;
}

Canvas::Scope Canvas::scheme(ColorScheme scheme) {
    Scope scope = enter();
    state.scheme = scheme;
    return scope;
}

Canvas::Scope Canvas::clip(const Path& path) {
    Rect inside = state.transform.apply(path.bounds()).intersection(state.clip);
    Scope scope = inside.empty() ? enter() : enter(DisplayList::Clip{path});
    // Only the bounding box; the exact outline is left to the Clip item.
    state.clip = inside;
    return scope;
}

Canvas::Scope Canvas::layer(const Layer& effect) {
    if (effect.opacity <= 0) {
        Scope scope = enter();
        state.clip = {};
        return scope;
    }
    if (effect.opacity >= 1 && !(effect.shadow && effect.shadow->color.visible())) return enter();
    Scope scope = enter(effect);
    // What stands outside may still throw its shadow in.
    if (effect.shadow && !hidden()) {
        // With an offset of 10 downwards and a radius of 5, a clip from y 0 to 100 now starts at
        // -20. The bounds are cut back to the surrounding clip in pop.
        Shadow back = *effect.shadow;
        back.offset = back.offset * -1;
        state.clip = withShadow(state.clip, back);
    }
    return scope;
}

void Canvas::beginMask() {
    Scope scope = enter(DisplayList::Mask{});
    scope.canvas = nullptr;  // beginMasked hands out the one that ends both
}

Canvas::Scope Canvas::beginMasked() {
    // A hidden mask opened no group, but its state was still pushed, so the scope is needed either
    // way.
    if (state.group) list.items.push_back({DisplayList::Masked{}, state.transform, state.scheme, {}});
    if (state.group) state.masked = list.items.size();
    return Scope(this);
}

void Canvas::pop() {
    std::size_t group = state.group, masked = state.masked;
    state = outer.back();
    outer.pop_back();
    if (!group) return;
    std::vector<DisplayList::Item>& items = list.items;
    Rect all, mask;
    const Layer* layer = std::get_if<Layer>(&items[group - 1].drawing);
    for (std::size_t i = group; i < items.size(); ++i) {
        if (layer && layer->shadow)
            items[i].bounds = withShadow(items[i].bounds, *layer->shadow).intersection(state.clip);
        // What was gathered so far is the mask's extent; the content starts afresh. With nothing
        // behind Masked this isn't reached, mask stays empty and the whole group is erased.
        if (i == masked && masked) mask = std::exchange(all, Rect());
        all = all.united(items[i].bounds);
    }
    if (masked) {
        // Masks are often much larger than what is seen through them.
        all = all.intersection(mask);
        for (std::size_t i = group; i < items.size(); ++i)
            items[i].bounds = items[i].bounds.intersection(all);
    }
    if (all.empty()) {
        // Groups that are still open begin further in front, so their indices stay valid.
        items.erase(items.begin() + std::ptrdiff_t(group) - 1, items.end());
        return;
    }
    items[group - 1].bounds = all;
    items.push_back({DisplayList::Pop{}, state.transform, state.scheme, all});
}

}  // namespace platform
