using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Timed debuffs that bosses and hazards put on the ship, each with an effect on the ship and on the screen.
/// </summary>
public sealed class ShipDebuffs(PlayerController controller)
{
    const string TemplateFolder = "Battle/Debuffs/";

    static readonly PlayerDebuff[] All = Enum.GetValues<PlayerDebuff>();

    /// <summary>By type; null for a debuff that the ship does not have.</summary>
    readonly float?[] secondsLeft = new float?[All.Length];
    readonly Dictionary<PlayerDebuff, ParticleSystem> effects = [];
    float secondsBetweenStuns;
    double lastStunTime;

    public bool Has(PlayerDebuff type) => secondsLeft[(int)type] != null;

    /// <summary>Puts a debuff on the ship, or prolongs it, and shows its effects.</summary>
    public void Apply(PlayerDebuff type, float seconds)
    {
        // A shield only blocks corrosion, which would otherwise destroy the ship as soon as the shield ends.
        if (type == PlayerDebuff.Corroded && controller.Ship.Protection.IsActive)
            return;
        float previousSeconds = secondsLeft[(int)type] ?? 0;
        float newSeconds = Math.Max(previousSeconds, seconds);
        secondsLeft[(int)type] = newSeconds;
        PlayEffect(type);
        if (GetScreenEffect(type) is { } screenEffect)
            ScreenEffects.Show(screenEffect, newSeconds);
        if (type == PlayerDebuff.Disrupted)
            controller.Ship.RemoveShieldsAndItem();
        // Corrosion slows the guns, and the player should hear that.
        else if (type == PlayerDebuff.Corroded && previousSeconds <= 0)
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
        secondsLeft[(int)type] = null;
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
                controller.Ship.Acid.Add(ShipAcid.AmountPerSecond * Time.Delta);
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
        controller.Stun.Start(stunSeconds);
        secondsBetweenStuns = stunSeconds + GameRandom.Range(ElementRules.SecondsBetweenDisruptedStuns);
        lastStunTime = Time.Now;
    }
}
