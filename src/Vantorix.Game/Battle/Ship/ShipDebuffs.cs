using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Timed debuffs that bosses and hazards put on the ship, each with an effect on the ship and on the screen.
/// </summary>
public sealed class ShipDebuffs(PlayerController controller)
{
    const string TemplateFolder = "Battle/Debuffs/";

    /// <summary>Stands for the remaining seconds of a debuff that the ship does not have.</summary>
    const float Inactive = -1;

    static readonly PlayerDebuff[] All = Enum.GetValues<PlayerDebuff>();

    readonly float[] secondsLeft = [.. All.Select(static _ => Inactive)];
    readonly Dictionary<PlayerDebuff, ParticleSystem> effects = [];
    float secondsBetweenStuns;
    double lastStunTime;

    public bool Has(PlayerDebuff type) => secondsLeft[(int)type] > Inactive;

    /// <summary>Puts a debuff on the ship, and shows its effects.</summary>
    /// <param name="canStack">Whether a debuff of the same type that is already active can be prolonged.</param>
    public void Apply(PlayerDebuff type, float seconds, bool canStack = false)
    {
        bool isRunning = secondsLeft[(int)type] > 0;
        if (isRunning && !canStack)
            return;
        // A shield only blocks corrosion, which would otherwise destroy the ship as soon as the shield ends.
        if (type == PlayerDebuff.Corroded && controller.Ship.Protection.IsActive)
            return;
        secondsLeft[(int)type] = Math.Max(secondsLeft[(int)type], seconds);
        PlayEffect(type);
        if (GetScreenEffect(type) is { } screenEffect)
            ScreenEffects.Show(screenEffect, secondsLeft[(int)type]);
        if (type == PlayerDebuff.Disrupted)
            controller.Ship.RemoveShieldsAndItem();
        // Corrosion slows the guns, and the player should hear that.
        else if (type == PlayerDebuff.Corroded && !isRunning)
            SoundManager.Instance.PlayEffect(Sounds.BrokenGun, 0.7f);
    }

    static ScreenEffect? GetScreenEffect(PlayerDebuff type) =>
        type switch
        {
            PlayerDebuff.Disoriented => ScreenEffect.Blind,
            PlayerDebuff.Jammed => ScreenEffect.Frozen,
            PlayerDebuff.Corroded => ScreenEffect.Corroded,
            PlayerDebuff.Disrupted => ScreenEffect.Disrupted,
            _ => null,
        };

    void PlayEffect(PlayerDebuff type)
    {
        if (!effects.TryGetValue(type, out ParticleSystem? particles) || !particles.Exists())
            particles = CreateEffect(type);
        particles?.Play();
    }

    ParticleSystem? CreateEffect(PlayerDebuff type)
    {
        string path = TemplateFolder + type;
        if (!Templates.Exists(path))
            return null;
        GameObject effect = Templates.Create(path);
        ParticleSystem? particles = effect.GetInChildren<ParticleSystem>(true);
        if (particles == null)
            return null;
        effect.Transform.SetParent(controller.Transform, keepWorld: false);
        effect.Transform.LocalPosition = Vector2.Zero;
        effects[type] = particles;
        return particles;
    }

    public void Remove(PlayerDebuff type)
    {
        secondsLeft[(int)type] = Inactive;
        if (effects.TryGetValue(type, out ParticleSystem? effect) && effect.Exists())
            effect.Stop();
        if (type == PlayerDebuff.Corroded)
        {
            controller.Ship.Acid.Amount = 0;
            ScreenEffects.Hide(ScreenEffect.Corroded);
        }
    }

    public void RemoveAll()
    {
        foreach (PlayerDebuff type in All)
            Remove(type);
    }

    internal void Update()
    {
        foreach (PlayerDebuff type in All)
        {
            if (!Has(type))
                continue;
            if (secondsLeft[(int)type] <= 0)
            {
                Remove(type);
                continue;
            }
            secondsLeft[(int)type] -= Time.Delta;
            if (type == PlayerDebuff.Corroded)
                controller.Ship.Acid.Add(ShipAcid.PerSecond * Time.Delta);
            else if (type == PlayerDebuff.Disrupted)
                StunAgainWhenDue();
        }
    }

    /// <summary>Stuns a disrupted ship again and again, for a short time each.</summary>
    void StunAgainWhenDue()
    {
        if (Time.Now < lastStunTime + secondsBetweenStuns)
            return;
        float stunSeconds = GameRandom.Range(ElementRules.DisruptedStunSeconds);
        controller.Stun.Apply(stunSeconds);
        secondsBetweenStuns = stunSeconds + GameRandom.Range(ElementRules.SecondsBetweenDisruptedStuns);
        lastStunTime = Time.Now;
    }
}
