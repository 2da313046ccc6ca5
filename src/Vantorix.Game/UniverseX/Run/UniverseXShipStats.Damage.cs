namespace Vantorix.Game;

// Health and armour of the ship. A hit that is not evaded reduces the armour first.
public sealed partial class UniverseXShipStats
{
    const float ProtectionSecondsAfterHit = 1.5f;
    const float ProtectionSecondsAfterArmorHit = 0.5f;
    const float BerserkSeconds = 50;
    const float BerserkDamagePercent = 100;

    int armor;

    public int CurrentHealth { get; private set; } = BaseHealth;

    /// <summary>For tests: whether hits that would destroy the ship are ignored.</summary>
    public bool IsImmortal { get; set; }

    static UniverseXRunScreen? Screen => UniverseXRunScreen.Instance;

    /// <summary>Adds points to the health. A negative number is a hit, which the ship may evade.</summary>
    public void ChangeHealth(int points)
    {
        if (points < 0)
            TakeHit(-points);
        else
            SetHealth(CurrentHealth + points);
    }

    /// <summary>Hits the ship. It may evade the hit, or its armour may absorb the damage.</summary>
    public void TakeHit(int damage)
    {
        bool isDeadly = damage >= CurrentHealth;
        if ((isDeadly && IsImmortal) || TryEvade())
            return;
        if (armor > damage)
        {
            Armor -= damage;
            return;
        }
        // The armour breaks. The rest of the damage reaches the health.
        int remainingDamage = damage - armor;
        Armor = 0;
        LoseHealth(remainingDamage);
    }

    bool TryEvade()
    {
        if (!UniverseXRandom.RollChance(TotalEvadePercent / 100))
            return false;
        Screen?.PlayShipEffect(UniverseXRunScreen.ShipEffect.HitEvaded);
        return true;
    }

    /// <summary>Reduces the health. Once in a run, a talent saves the ship with the last point.</summary>
    void LoseHealth(int damage)
    {
        int remainingHealth = CurrentHealth - damage;
        if (remainingHealth < 1 && TryConsumeTalentSkill(UniverseXTypes.TalentSkillId.Berserker))
        {
            GoBerserk();
            remainingHealth = 1;
        }
        else if (damage >= 1)
        {
            Screen?.ShowHit(damage, UniverseXTypes.DamagedBar.Health);
            Protect(ProtectionSecondsAfterHit);
        }
        SetHealth(remainingHealth);
    }

    void SetHealth(int health)
    {
        CurrentHealth = Math.Clamp(health, 0, MaxHealth);
        OnHealthChange?.Invoke(CurrentHealth);
    }

    /// <summary>Makes the ship stronger for a while after a deadly hit.</summary>
    void GoBerserk()
    {
        Screen?.PlayShipEffect(UniverseXRunScreen.ShipEffect.WentBerserk);
        Screen?.Animations.HideTalent(UniverseXTypes.TalentSkillId.Berserker);
        BoostDamage(BerserkSeconds, BerserkDamagePercent);
        Protect(ProtectionSecondsAfterHit);
    }

    public int Armor
    {
        get => armor;
        set
        {
            if (value == armor)
                return;
            if (value < armor)
            {
                Screen?.ShowHit(armor - value, UniverseXTypes.DamagedBar.Armor);
                Protect(ProtectionSecondsAfterArmorHit);
            }
            else
            {
                Screen?.Animations.ShowArmorRing();
            }
            if (value == 0)
                Screen?.Animations.HideArmorRing();
            armor = value;
            OnArmorChange?.Invoke(value);
        }
    }

    /// <summary>Heals the ship, with sound and a visual effect.</summary>
    public void Heal(int points)
    {
        ChangeHealth(points);
        SoundManager.Instance.PlayEffect("heal", minGap: 0.5f);
        FollowingEffect light = Pools.Spawn<FollowingEffect>(
            "UniverseX/Effects/HealOnce",
            PlayerShip.Instance.Transform.Position
        );
        light.Target = PlayerShip.Instance.Transform;
        light.DetachAfter(2);
    }

    static void Protect(float seconds)
    {
        if (PlayerShip.HasInstance)
            PlayerShip.Instance.SafeZone.Activate(seconds);
    }
}
