namespace Vantorix.Game;

/// <summary>Acts beside the weapon. The ship can hold five of them.</summary>
public abstract class ActiveSkill : UniverseXSkill
{
    public sealed override TYPE SkillType => TYPE.ACTIVE;

    protected static void Shake(CameraShaking.ShakingData data, float seconds) => CameraShaking.Inst?.StartShake(data, seconds);

    protected static void Play(string clip, float volume = 1, float pitch = 1) => SoundManager.Instance.PlaySoundFx(clip, volume, 0.03f, pitch);
}
