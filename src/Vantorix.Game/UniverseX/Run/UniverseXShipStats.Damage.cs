namespace Vantorix.Game;

// Health and armour of the ship. A hit that is not evaded reduces the armour first.
public sealed partial class UniverseXShipStats
{
    const float ProtectionSecondsAfterHit = 1.5f;
    const float ProtectionSecondsAfterArmorHit = 0.5f;
    const float BerserkSeconds = 50;
    const float BerserkDamagePercent = 100;

    int armor;

    public int CurrentHp { get; private set; } = BaseHp;

    /// <summary>For tests: whether hits that would destroy the ship are ignored.</summary>
    public bool IsImmortal { get; set; }

    static UniverseXRunScreen.Post? Screen => UniverseXPosts.Find<UniverseXRunScreen.Post>();

    /// <summary>
    /// The health. Setting a higher value heals the ship. Setting a lower one is a hit, which the ship may evade and
    /// the armour may absorb.
    /// </summary>
    public int DefendedHp
    {
        get => CurrentHp;
        set
        {
            if (value < 1 && IsImmortal)
                return;
            int damage = CurrentHp - value;
            if (damage >= 1)
            {
                if (TryEvade())
                    return;
                if (armor > damage)
                {
                    Armor -= damage;
                    return;
                }
                // The armour breaks. The rest of the damage reaches the health.
                damage -= armor;
                Armor = 0;
            }
            ChangeHp(CurrentHp - damage);
        }
    }

    bool TryEvade()
    {
        if (!UniverseXRandom.RollChance(TotalEvade / 100))
            return false;
        Screen?.PlayShipEffect?.Invoke(UniverseXRunScreen.HitEvadedEffect);
        return true;
    }

    void ChangeHp(int newHp)
    {
        int damage = CurrentHp - newHp;
        if (newHp < 1 && RemoveTalentSkill(UniverseXTypes.TalentSkillId.BERSERKER))
        {
            GoBerserk();
            newHp = 1;
        }
        else if (damage >= 1)
        {
            Screen?.ShowHit?.Invoke(damage, UniverseXTypes.DamagedBar.Hp);
            Protect(ProtectionSecondsAfterHit);
        }
        CurrentHp = Math.Clamp(newHp, 0, MaxHp);
        OnHpChange?.Invoke(CurrentHp);
    }

    /// <summary>Saves the ship from a deadly hit, and makes it stronger for a while.</summary>
    void GoBerserk()
    {
        Screen?.PlayShipEffect?.Invoke(UniverseXRunScreen.BerserkEffect);
        Screen?.ShowTalentSkill?.Invoke(UniverseXTypes.TalentSkillId.BERSERKER, false);
        AddBooster(UniverseXTypes.UniverseXBooster.Attack, BerserkSeconds, BerserkDamagePercent);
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
                Screen?.ShowHit?.Invoke(armor - value, UniverseXTypes.DamagedBar.Armor);
                Protect(ProtectionSecondsAfterArmorHit);
            }
            else
            {
                Screen?.PlayAnimation?.Invoke(UniverseXRunAnimations.Animation.ArmorShow);
            }
            if (value == 0)
                Screen?.PlayAnimation?.Invoke(UniverseXRunAnimations.Animation.ArmorHide);
            armor = value;
            OnArmorChange?.Invoke(value);
        }
    }

    /// <summary>Heals the ship, with sound and a visual effect.</summary>
    public void Heal(int points)
    {
        DefendedHp += points;
        SoundManager.Instance.PlayEffect("heal", dupDelay: 0.5f);
        FollowingEffect light = Pools.Spawn<FollowingEffect>(
            "UniverseX/Effects/HealOnce",
            PlayerShip.Instance.Transform.Position
        );
        light.Target = PlayerShip.Instance.Transform;
        light.DetachDelay = 2;
    }

    static void Protect(float seconds)
    {
        if (PlayerShip.HasInstance)
            PlayerShip.Instance.ActivateSafeZone(seconds);
    }
}
