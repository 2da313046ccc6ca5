using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// The data check for sounds: every constant must name an existing clip, because an unknown one is just silent.
/// </summary>
public static class SoundCheck
{
    public static void Register() =>
        DataCheck.Register(
            "sounds",
            static () =>
                typeof(GAMESTATE)
                    .GetFields()
                    .Where(f => f.IsLiteral && (f.Name.StartsWith("SOUND_") || f.Name.StartsWith("MUSIC_")))
                    .Where(f => !Audio.HasClip((string)f.GetRawConstantValue()!))
                    .Select(f =>
                        $"GAMESTATE.{f.Name} uses the sound \"{f.GetRawConstantValue()}\", which does not exist"
                    )
        );
}
