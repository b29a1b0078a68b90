#include "Engine/Interface/InputField.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/Canvas.h"
#include "Engine/Interface/Group.h"
#include "Engine/Interface/Pointer.h"

void InputField::Set(std::string value)
{
    std::u32string characters = FromUtf8(value);
    if (Limit > 0 && characters.size() > size_t(Limit)) characters.resize(size_t(Limit));
    Change(characters, 0);
}

void InputField::MoveCaret(int characters)
{
    const std::u32string all = FromUtf8(_value);
    const auto length = int64_t(all.size());
    const int64_t wanted = _isSelected ? (characters < 0 ? length : 0) : int64_t(_behindCaret) - characters;
    Change(all, size_t(std::clamp<int64_t>(wanted, 0, length)));
}

void InputField::Insert(std::string_view text)
{
    if (ReadOnly) return;
    std::u32string all = _isSelected ? U"" : FromUtf8(_value);
    const size_t behind = std::min(_behindCaret, all.size());
    const size_t room = Limit > 0 ? size_t(Limit) - std::min(size_t(Limit), all.size()) : all.npos;
    all.insert(all.size() - behind, FromUtf8(text), 0, room);
    Change(all, behind);
}

void InputField::Erase(int characters)
{
    if (ReadOnly) return;
    if (_isSelected) return Set("");
    std::u32string all = FromUtf8(_value);
    const size_t caret = all.size() - _behindCaret;
    const size_t count = std::min(size_t(std::abs(characters)), characters < 0 ? caret : _behindCaret);
    all.erase(characters < 0 ? caret - count : caret, count);
    Change(all, characters < 0 ? _behindCaret : _behindCaret - count);
}

void InputField::Change(const std::u32string& characters, size_t behindCaret)
{
    _isSelected = false;
    _touchedAt = Owner().Loop().RealTime();
    std::string value = ToUtf8(characters);
    const bool isChanged = value != _value;
    const bool hasMoved = std::exchange(_behindCaret, behindCaret) != behindCaret;
    _value = std::move(value);
    Show();
    if (isChanged) Changed.Publish(_value);
    else if (hasMoved) CaretMoved.Publish();
}

void InputField::Focus()
{
    if (Interactable && Group::Allows(Owner())) _keyboard->Focus(this);
}

void InputField::FocusChanged() { Change(FromUtf8(_value), 0); }

// The first click puts the caret at the end, a later one where it points; a double click selects.
void InputField::PointerClick(PointerEvent& event)
{
    if (ReadOnly) return;
    if (!IsFocused()) return Focus();
    if (event.Clicks > 1) return SelectAll();
    if (!_text) return;
    _isSelected = false;
    const int length = int(FromUtf8(_value).size()), caret = length - int(_behindCaret);
    const int way = int(ShownBehindCaret) - int(_text->CountBehind(ToInside(_text->Owner(), event.Position)));
    const int place = std::clamp(int(Turned(size_t(caret))) + way, 0, length);
    MoveCaret(int(Turned(size_t(place))) - caret);
}

void InputField::LateUpdate()
{
    if (IsFocused() && _pointer->WentDown() &&
        !Owner().Get<Rectangle>().Inside().Contains(ToInside(Owner(), _pointer->Position())))
        _keyboard->Focus(nullptr);
    if (_text) ShowCaret();
}

void InputField::OnDisabled()
{
    if (IsFocused()) _keyboard->Focus(nullptr);
}

void InputField::Show()
{
    if (_text && ShowsText)
    {
        _text->Value = _value;
        ShownBehindCaret = _behindCaret;
    }
    if (_placeholder) _placeholder->SetActive(_value.empty() && !(_keyboard != nullptr && IsFocused()));
}

void InputField::ShowCaret()
{
    constexpr double BlinkTime = 1, SeenTime = 0.6;
    const bool isLit = std::fmod(Owner().Loop().RealTime() - _touchedAt, BlinkTime) < SeenTime;
    if (_caret) _caret->Owner().SetActive(IsFocused() && !_isSelected && isLit);
    if (_selection) _selection->Owner().SetActive(_isSelected);
    if (!IsFocused()) return;

    const Bounds box = _text->LocalExtent();
    if (_caret) _caret->SetAnchoredPosition(_text->GapBefore(ShownBehindCaret) - box.Centre());
    if (!_selection || !_isSelected) return;
    const Vector2 size = _text->Measure();
    const float middle = (_text->GapBefore(0).Y + _text->GapBefore(_text->Value.size()).Y) / 2;
    _selection->SetSize(size);
    _selection->SetAnchoredPosition(
        {(box.Size().X - size.X) * (_text->ShareLeftOfLines() - 0.5f), middle - box.Centre().Y});
}

void InputField::Fields(FieldList& f)
{
    f.FIELDS(Limit, ReadOnly, Interactable, ShowsText, _text, _placeholder, _caret, _selection);
    f("Value", _value);
}
