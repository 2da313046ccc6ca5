using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Timed debuffs that bosses and hazards put on the ship, each with an effect on the ship and a screen overlay.
/// </summary>
public partial class PlayerController
{
    public Dictionary<PlayerDebuff, bool> debuffStatus = Enum.GetValues<PlayerDebuff>()
        .ToDictionary(d => d, _ => false);
    public Dictionary<PlayerDebuff, float> debuffDuration = [];
    public Dictionary<PlayerDebuff, ParticleSystem> debuffEffects = [];
    public string debuffEffectPath = "MG/Debuffs/";

    static readonly PlayerDebuff[] AllDebuffs = Enum.GetValues<PlayerDebuff>();

    static readonly Dictionary<PlayerDebuff, ScreenEffect> DebuffOverlays = new()
    {
        [PlayerDebuff.Disoriented] = ScreenEffect.Blind,
        [PlayerDebuff.Jammed] = ScreenEffect.Frozen,
        [PlayerDebuff.Corroded] = ScreenEffect.Corroded,
        [PlayerDebuff.Disrupted] = ScreenEffect.Disrupted,
    };

    float miniStunCooldown;
    double lastMiniStun;

    public bool HasDebuff(PlayerDebuff id) => debuffStatus.GetValueOrDefault(id);

    public float GetDebuffDur(PlayerDebuff id) => debuffDuration.GetValueOrDefault(id);

    /// <summary>
    /// A shield blocks only Corroded, which would otherwise destroy the ship as soon as the shield ends.
    /// </summary>
    public void ApplyDebuff(PlayerDebuff type, float duration, GameObject? customCharFx = null, bool canStack = false)
    {
        float timeLeft = GetDebuffDur(type);
        if ((!canStack && timeLeft > 0) || (type == PlayerDebuff.Corroded && player.IsProtected))
            return;
        debuffDuration[type] = Math.Max(timeLeft, duration);
        debuffStatus[type] = true;
        PlayDebuffEffect(type, customCharFx);
        if (DebuffOverlays.TryGetValue(type, out ScreenEffect overlay))
            ShowScreenEffect(overlay, debuffDuration[type]);
        if (type == PlayerDebuff.Disrupted)
            player.ForceDeactivateShield();
        // Corroded slows the guns. The other debuffs stop them, which plays a sound of its own.
        else if (type == PlayerDebuff.Corroded && timeLeft <= 0)
            SoundManager.Instance.PlaySoundFx(Sounds.SOUND_BROKEN_GUN, 0.7f);
    }

    void PlayDebuffEffect(PlayerDebuff type, GameObject? custom)
    {
        if (!debuffEffects.TryGetValue(type, out ParticleSystem? effect) || !effect.IsAlive())
        {
            string path = debuffEffectPath + type;
            GameObject? effectObject = custom;
            if (effectObject == null && Templates.Exists(path))
                effectObject = Templates.Create(path);
            effect = effectObject?.GetInChildren<ParticleSystem>(true);
            if (effectObject == null || effect == null)
                return;
            effectObject.Transform.SetParent(Transform, keepWorld: false);
            effectObject.Transform.LocalPosition = Vector2.Zero;
            debuffEffects[type] = effect;
        }
        effect.Play();
    }

    public void RemoveDebuff(PlayerDebuff type)
    {
        debuffStatus[type] = false;
        debuffDuration[type] = -1;
        if (debuffEffects.TryGetValue(type, out ParticleSystem? effect) && effect.IsAlive())
            effect.Stop();
        if (type == PlayerDebuff.Corroded)
        {
            player.gooAmount = 0;
            HideScreenEffect(ScreenEffect.Corroded);
        }
    }

    public void RemoveAllDebuffs()
    {
        foreach (PlayerDebuff type in AllDebuffs)
            RemoveDebuff(type);
    }

    void UpdateDebuffs()
    {
        foreach (PlayerDebuff type in AllDebuffs)
        {
            if (!debuffDuration.TryGetValue(type, out float timeLeft) || timeLeft <= -1)
                continue;
            if (timeLeft <= 0)
            {
                RemoveDebuff(type);
                continue;
            }
            debuffDuration[type] = timeLeft - Time.Delta;
            if (type == PlayerDebuff.Corroded)
                player.AddGooInFrame(Player.gooPerSec * Time.Delta);
            else if (type == PlayerDebuff.Disrupted)
                TryApplyMiniStun();
        }
    }

    public void TryApplyMiniStun()
    {
        if (Time.Now < lastMiniStun + miniStunCooldown)
            return;
        float duration = RandomInRange(MGElementManager.DISRUPTED_MINISTUN_DURATION);
        ApplyStun(duration);
        miniStunCooldown = duration + RandomInRange(MGElementManager.DISRUPTED_MINISTUN_COOLDOWN);
        lastMiniStun = Time.Now;
    }

    internal static float RandomInRange(float[] range) => Rng.Range(range[0], range[1]);
}
