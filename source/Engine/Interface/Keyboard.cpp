#include "Engine/Interface/Keyboard.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/InputField.h"
#include <SDL.h>

// By the key's place: on a Persian layout it is no V.
static bool IsPaste(const SDL_Keysym& key)
{
    return key.scancode == SDL_SCANCODE_V && (key.mod & (KMOD_CTRL | KMOD_GUI));
}

static std::string ClipboardLine()
{
    const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
    std::string line = CleanUtf8(copied ? copied.get() : "");
    std::ranges::replace_if(
        line, [](unsigned char byte) { return byte < ' '; }, ' ');
    return line;
}

void Keyboard::Focus(InputField* field)
{
    if (_focused.Get() == field) return;
    const Ref<InputField> before = std::exchange(_focused, field);
    if (field) SDL_StartTextInput();
    else SDL_StopTextInput();
    if (before) before->FocusChanged();
    if (field) field->FocusChanged();
}

void Keyboard::Type(std::string_view text)
{
    if (_focused && !_focused->ReadOnly) _focused->Set(_focused->Value() + std::string(text));
}

void Keyboard::Erase()
{
    if (!_focused || _focused->ReadOnly) return;
    std::string value = _focused->Value();
    while (!value.empty() && ContinuesUtf8(value.back())) value.pop_back();
    if (!value.empty()) value.pop_back();
    _focused->Set(std::move(value));
}

void Keyboard::Submit()
{
    const Ref<InputField> field = _focused;
    if (!field) return;
    Focus(nullptr);
    field->Submitted.Publish(field->Value());
}

void Keyboard::Handle(const SDL_Event& event)
{
    if (event.type == SDL_TEXTINPUT) Type(event.text.text);
    if (event.type != SDL_KEYDOWN) return;
    const SDL_Keycode key = event.key.keysym.sym;
    if (key == SDLK_BACKSPACE) Erase();
    if (key == SDLK_ESCAPE) Focus(nullptr);
    if (_focused && IsPaste(event.key.keysym)) Type(ClipboardLine());
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) Submit();
}
