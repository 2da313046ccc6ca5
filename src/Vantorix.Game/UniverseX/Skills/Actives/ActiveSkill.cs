namespace Vantorix.Game;

/// <summary>A skill that acts in addition to the weapon. The ship can have five of them.</summary>
public abstract class ActiveSkill : UniverseXSkill
{
    public sealed override SkillCategory Category => SkillCategory.Active;

    protected static void ShakeCamera(CameraShaker.ShakeRequest data, float seconds) =>
        CameraShaker.Instance?.StartShake(data, seconds);

    protected static void PlaySound(string clip, float volume = 1, float pitch = 1) =>
        SoundManager.Instance.PlayEffect(clip, volume, minGap: 0.03f, pitch);
}
