using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Timed debuffs that bosses and hazards put on the ship, each with an effect on the ship and a screen overlay.
/// </summary>
public partial class PlayerController
{
    public Dictionary<PlayerDebuff, bool> ActiveDebuffs = Enum.GetValues<PlayerDebuff>()
        .ToDictionary(debuff => debuff, _ => false);
    public Dictionary<PlayerDebuff, float> DebuffSecondsLeft = [];
    public Dictionary<PlayerDebuff, ParticleSystem> DebuffEffects = [];
    public string DebuffTemplateFolder = "Battle/Debuffs/";

    /// <summary>Value of <see cref="DebuffSecondsLeft"/> once a debuff has ended.</summary>
    const float DebuffEnded = -1;

    static readonly PlayerDebuff[] AllDebuffs = Enum.GetValues<PlayerDebuff>();

    static readonly Dictionary<PlayerDebuff, ScreenEffect> DebuffScreenEffects = new()
    {
        [PlayerDebuff.Disoriented] = ScreenEffect.Blind,
        [PlayerDebuff.Jammed] = ScreenEffect.Frozen,
        [PlayerDebuff.Corroded] = ScreenEffect.Corroded,
        [PlayerDebuff.Disrupted] = ScreenEffect.Disrupted,
    };

    float miniStunIntervalSeconds;
    double lastMiniStunTime;

    public bool HasDebuff(PlayerDebuff id) => ActiveDebuffs.GetValueOrDefault(id);

    public float SecondsLeftOf(PlayerDebuff id) => DebuffSecondsLeft.GetValueOrDefault(id);

    /// <summary>Puts a debuff on the ship, and shows its effects.</summary>
    /// <param name="customEffect">An effect to show instead of the one that belongs to the debuff.</param>
    /// <param name="canStack">Whether a debuff of the same type that is already active can be prolonged.</param>
    public void ApplyDebuff(PlayerDebuff type, float seconds, GameObject? customEffect = null, bool canStack = false)
    {
        float secondsLeft = SecondsLeftOf(type);
        if (secondsLeft > 0 && !canStack)
            return;
        // A shield only blocks corrosion, which would otherwise destroy the ship as soon as the shield ends.
        if (type == PlayerDebuff.Corroded && Ship.Protection.IsActive)
            return;
        DebuffSecondsLeft[type] = Math.Max(secondsLeft, seconds);
        ActiveDebuffs[type] = true;
        PlayDebuffEffect(type, customEffect);
        if (DebuffScreenEffects.TryGetValue(type, out ScreenEffect overlay))
            ShowScreenEffect(overlay, DebuffSecondsLeft[type]);
        if (type == PlayerDebuff.Disrupted)
            Ship.RemoveShieldsAndItem();
        // Corrosion slows the guns, and the player should hear that.
        else if (type == PlayerDebuff.Corroded && secondsLeft <= 0)
            SoundManager.Instance.PlayEffect(Sounds.BrokenGun, 0.7f);
    }

    void PlayDebuffEffect(PlayerDebuff type, GameObject? customEffect)
    {
        if (!DebuffEffects.TryGetValue(type, out ParticleSystem? particles) || !particles.Exists())
            particles = CreateDebuffEffect(type, customEffect);
        particles?.Play();
    }

    ParticleSystem? CreateDebuffEffect(PlayerDebuff type, GameObject? customEffect)
    {
        string path = DebuffTemplateFolder + type;
        GameObject? effect = customEffect;
        if (effect == null && Templates.Exists(path))
            effect = Templates.Create(path);
        ParticleSystem? particles = effect?.GetInChildren<ParticleSystem>(true);
        if (effect == null || particles == null)
            return null;
        effect.Transform.SetParent(Transform, keepWorld: false);
        effect.Transform.LocalPosition = Vector2.Zero;
        DebuffEffects[type] = particles;
        return particles;
    }

    public void RemoveDebuff(PlayerDebuff type)
    {
        ActiveDebuffs[type] = false;
        DebuffSecondsLeft[type] = DebuffEnded;
        if (DebuffEffects.TryGetValue(type, out ParticleSystem? effect) && effect.Exists())
            effect.Stop();
        if (type == PlayerDebuff.Corroded)
        {
            Ship.Acid.Amount = 0;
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
            if (!DebuffSecondsLeft.TryGetValue(type, out float secondsLeft) || secondsLeft <= DebuffEnded)
                continue;
            if (secondsLeft <= 0)
            {
                RemoveDebuff(type);
                continue;
            }
            DebuffSecondsLeft[type] = secondsLeft - Time.Delta;
            if (type == PlayerDebuff.Corroded)
                Ship.Acid.Add(ShipAcid.PerSecond * Time.Delta);
            else if (type == PlayerDebuff.Disrupted)
                TryApplyMiniStun();
        }
    }

    /// <summary>Stuns a disrupted ship again and again, for a short time each.</summary>
    public void TryApplyMiniStun()
    {
        if (Time.Now < lastMiniStunTime + miniStunIntervalSeconds)
            return;
        float stunSeconds = GameRandom.Range(ElementRules.DisruptedStunSeconds);
        ApplyStun(stunSeconds);
        miniStunIntervalSeconds = stunSeconds + GameRandom.Range(ElementRules.SecondsBetweenDisruptedStuns);
        lastMiniStunTime = Time.Now;
    }
}
