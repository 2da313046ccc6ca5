using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// The data check for sounds: every constant must name an existing clip, because an unknown one is just silent.
/// </summary>
public static class SoundCheck
{
    public static void Register() => DataCheck.Register("sounds", FindMissingClips);

    static IEnumerable<string> FindMissingClips()
    {
        foreach (FieldInfo constant in typeof(Sounds).GetFields())
        {
            string clip = (string)constant.GetRawConstantValue()!;
            if (!Audio.HasClip(clip))
                yield return $"Sounds.{constant.Name} uses the sound \"{clip}\", which does not exist";
        }
    }
}
