using System.Reflection;

namespace Vantorix.Game;

/// <summary>Every sound that has a constant exists: an unknown one would just be silent.</summary>
public static class SoundCheck
{
    public static void Register() => DataCheck.Register("sounds", static () => typeof(GAMESTATE).GetFields()
        .Where(f => f.IsLiteral && (f.Name.StartsWith("SOUND_") || f.Name.StartsWith("MUSIC_")))
        .Where(f => !Audio.HasClip((string)f.GetRawConstantValue()!))
        .Select(f => $"Sounds: {f.GetRawConstantValue()} is missing, GAMESTATE.{f.Name} asks for it"));
}
