using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Timed debuffs that bosses and hazards put on the ship, each with an effect on the ship and a screen overlay.
/// </summary>
public partial class PlayerController
{
    public Dictionary<PlayerDebuff, bool> ActiveDebuffs = Enum.GetValues<PlayerDebuff>()
        .ToDictionary(d => d, _ => false);
    public Dictionary<PlayerDebuff, float> DebuffSecondsLeft = [];
    public Dictionary<PlayerDebuff, ParticleSystem> DebuffEffects = [];
    public string DebuffTemplateFolder = "MG/Debuffs/";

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

    /// <summary>
    /// A shield blocks only Corroded, which would otherwise destroy the ship as soon as the shield ends.
    /// </summary>
    public void ApplyDebuff(PlayerDebuff type, float duration, GameObject? customCharFx = null, bool canStack = false)
    {
        float timeLeft = SecondsLeftOf(type);
        if ((!canStack && timeLeft > 0) || (type == PlayerDebuff.Corroded && Ship.IsProtected))
            return;
        DebuffSecondsLeft[type] = Math.Max(timeLeft, duration);
        ActiveDebuffs[type] = true;
        PlayDebuffEffect(type, customCharFx);
        if (DebuffScreenEffects.TryGetValue(type, out ScreenEffect overlay))
            ShowScreenEffect(overlay, DebuffSecondsLeft[type]);
        if (type == PlayerDebuff.Disrupted)
            Ship.RemoveShieldsAndItem();
        // Corroded slows the guns. The other debuffs stop them, which plays a sound of its own.
        else if (type == PlayerDebuff.Corroded && timeLeft <= 0)
            SoundManager.Instance.PlayEffect(Sounds.BrokenGun, 0.7f);
    }

    void PlayDebuffEffect(PlayerDebuff type, GameObject? custom)
    {
        if (!DebuffEffects.TryGetValue(type, out ParticleSystem? effect) || !effect.IsAlive())
        {
            string path = DebuffTemplateFolder + type;
            GameObject? effectObject = custom;
            if (effectObject == null && Templates.Exists(path))
                effectObject = Templates.Create(path);
            effect = effectObject?.GetInChildren<ParticleSystem>(true);
            if (effectObject == null || effect == null)
                return;
            effectObject.Transform.SetParent(Transform, keepWorld: false);
            effectObject.Transform.LocalPosition = Vector2.Zero;
            DebuffEffects[type] = effect;
        }
        effect.Play();
    }

    public void RemoveDebuff(PlayerDebuff type)
    {
        ActiveDebuffs[type] = false;
        DebuffSecondsLeft[type] = -1;
        if (DebuffEffects.TryGetValue(type, out ParticleSystem? effect) && effect.IsAlive())
            effect.Stop();
        if (type == PlayerDebuff.Corroded)
        {
            Ship.GooAmount = 0;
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
            if (!DebuffSecondsLeft.TryGetValue(type, out float timeLeft) || timeLeft <= -1)
                continue;
            if (timeLeft <= 0)
            {
                RemoveDebuff(type);
                continue;
            }
            DebuffSecondsLeft[type] = timeLeft - Time.Delta;
            if (type == PlayerDebuff.Corroded)
                Ship.AddGoo(PlayerShip.GooPerSecond * Time.Delta);
            else if (type == PlayerDebuff.Disrupted)
                TryApplyMiniStun();
        }
    }

    public void TryApplyMiniStun()
    {
        if (Time.Now < lastMiniStunTime + miniStunIntervalSeconds)
            return;
        float duration = RandomInRange(ElementRules.DisruptedStunSeconds);
        ApplyStun(duration);
        miniStunIntervalSeconds = duration + RandomInRange(ElementRules.SecondsBetweenDisruptedStuns);
        lastMiniStunTime = Time.Now;
    }

    internal static float RandomInRange(float[] range) => GameRandom.Range(range[0], range[1]);
}
