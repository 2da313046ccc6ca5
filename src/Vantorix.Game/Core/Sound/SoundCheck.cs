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
                typeof(Sounds)
                    .GetFields()
                    .Where(f => !Audio.HasClip((string)f.GetRawConstantValue()!))
                    .Select(f => $"Sounds.{f.Name} uses the sound \"{f.GetRawConstantValue()}\", which does not exist")
        );
}
