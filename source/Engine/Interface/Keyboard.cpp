#include "Engine/Interface/Keyboard.h"
#include "Engine/Base/Utf8.h"
#include "Engine/Interface/InputField.h"
#include <SDL.h>

static std::string ClipboardLine()
{
    const std::unique_ptr<char, void (*)(void*)> copied(SDL_GetClipboardText(), SDL_free);
    std::string line = CleanUtf8(copied ? copied.get() : "");
    std::ranges::replace_if(
        line, [](unsigned char byte) { return byte < ' '; }, ' ');
    return line;
}

// How many characters a key crosses, forwards (1) or backwards (-1): one, or with the control key a word.
static int StepOf(const SDL_Keysym& key, const InputField& field, int way)
{
    if (!(key.mod & (KMOD_CTRL | KMOD_ALT))) return way;
    std::u32string ahead = FromUtf8(field.Value());
    const size_t caret = ahead.size() - field.Caret();
    if (way > 0) ahead.erase(0, caret);
    else
    {
        ahead.resize(caret);
        std::ranges::reverse(ahead);
    }
    return way * int(std::min(ahead.find(U' ', ahead.find_first_not_of(U' ')), ahead.size()));
}

// By the keys' places: on a Persian layout they have other letters.
static void UseClipboard(SDL_Scancode key, InputField& field)
{
    if (key == SDL_SCANCODE_A) field.SelectAll();
    if (key == SDL_SCANCODE_V) field.Insert(ClipboardLine());
    if (!field.IsSelected() || (key != SDL_SCANCODE_C && key != SDL_SCANCODE_X)) return;
    if (SDL_SetClipboardText(field.Value().c_str()) == 0 && key == SDL_SCANCODE_X) field.Erase(1);
}

static void Edit(const SDL_Keysym& key, InputField& field)
{
    const int right = field.IsRightToLeft() ? -1 : 1, all = int(field.Value().size());
    switch (key.sym)
    {
    case SDLK_BACKSPACE: return field.Erase(StepOf(key, field, -1));
    case SDLK_DELETE: return field.Erase(StepOf(key, field, 1));
    case SDLK_LEFT: return field.MoveCaret(StepOf(key, field, -right));
    case SDLK_RIGHT: return field.MoveCaret(StepOf(key, field, right));
    case SDLK_HOME: return field.MoveCaret(-all);
    case SDLK_END: return field.MoveCaret(all);
    default:
        if (key.mod & (KMOD_CTRL | KMOD_GUI)) UseClipboard(key.scancode, field);
    }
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
    if (_focused) _focused->Insert(text);
}

void Keyboard::Erase()
{
    if (_focused) _focused->Erase(-1);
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
    if (event.type != SDL_KEYDOWN || !_focused) return;
    const SDL_Keycode key = event.key.keysym.sym;
    if (key == SDLK_ESCAPE) Focus(nullptr);
    else if (key == SDLK_RETURN || key == SDLK_KP_ENTER) Submit();
    else Edit(event.key.keysym, *_focused);
}
