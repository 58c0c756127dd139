-- Sounds, by their numbers in the table client/AudioConfig.
Audio = { Tap = 201, Horn = 202, Bell = 203 }

function Audio.Play(id)
  LuaFramework.LuaHelper.GetAudioManager():Play(SoundType.SE, id)
end

--- Every button does this, unless it has a sound of its own.
function Audio.PressButtonSound()
  Audio.Play(Audio.Tap)
end
