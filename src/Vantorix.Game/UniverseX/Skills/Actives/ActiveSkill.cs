namespace Vantorix.Game;

/// <summary>A skill that acts in addition to the weapon. The ship can have five of them.</summary>
public abstract class ActiveSkill : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.ACTIVE;

    protected static void Shake(CameraShaking.ShakingData data, float seconds) =>
        CameraShaking.Inst?.StartShake(data, seconds);

    protected static void Play(string clip, float volume = 1, float pitch = 1) =>
        SoundManager.Instance.PlaySoundFx(clip, volume, 0.03f, pitch);
}
