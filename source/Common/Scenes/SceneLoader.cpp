#include "Common/Scenes/SceneLoader.h"
#include "Framework/Utility/CrashTrack.h"

void SceneLoader::Load(const std::string& address, Mode mode)
{
    auto known = _known.find(address);
    if (known == _known.end()) throw std::logic_error("there is no scene " + address);
    CrashTrack::SetMethod("Scene " + address);
    OwnedScope scene = Scope::Open(_project, known->second);
    if (mode == Mode::Single) _loaded.clear();
    _loaded.insert_or_assign(address, std::move(scene));
}
