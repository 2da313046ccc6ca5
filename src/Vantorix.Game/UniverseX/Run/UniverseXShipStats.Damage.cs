namespace Vantorix.Game;

// Health and armour of the ship. A hit that is not evaded reduces the armour first.
public sealed partial class UniverseXShipStats
{
    const float ProtectionSecondsAfterHit = 1.5f;
    const float ProtectionSecondsAfterArmorHit = 0.5f;
    const float BerserkSeconds = 50;
    const float BerserkDamagePercent = 100;

    public int CurrentHp { get; private set; } = BaseHp;
    int armor;

    /// <summary>For tests: whether hits that would destroy the ship are ignored.</summary>
    public bool IsImmortal { get; set; }

    static UniverseXRunScreen.Post? Screen => UniverseXPosts.Find<UniverseXRunScreen.Post>();

    static void Protect(float seconds)
    {
        if (PlayerShip.HasInstance)
            PlayerShip.Instance.ActivateSafeZone(seconds);
    }

    /// <summary>
    /// Health. Setting a lower value is a hit, which may be evaded or absorbed; setting a higher one heals.
    /// </summary>
    public int DefendedHp
    {
        get => CurrentHp;
        set
        {
            if (value < 1 && IsImmortal)
                return;
            int damage = CurrentHp - value;
            if (damage >= 1 && !TakeHit(ref value, ref damage))
                return;
            if (value < 1 && RemoveTalentSkill(UniverseXTypes.TalentSkillId.BERSERKER))
            {
                GoBerserk();
                value = 1;
            }
            else if (damage >= 1)
            {
                Screen?.ShowHit?.Invoke(damage, UniverseXTypes.DamagedBar.Hp);
                Protect(ProtectionSecondsAfterHit);
            }
            CurrentHp = Math.Clamp(value, 0, MaxHp);
            OnHpChange?.Invoke(CurrentHp);
        }
    }

    /// <summary>
    /// Lets the ship evade the hit or its armour absorb it. Returns false if no damage reaches the health.
    /// </summary>
    bool TakeHit(ref int value, ref int damage)
    {
        if (UniverseXRandom.RollChance(TotalEvade / 100))
        {
            Screen?.PlayShipEffect?.Invoke(UniverseXRunScreen.HitEvadedEffect);
            return false;
        }
        if (armor > damage)
        {
            Armor = armor - damage;
            return false;
        }
        if (armor >= 1)
        {
            value += armor;
            damage = CurrentHp - value;
            Armor = 0;
        }
        return true;
    }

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
}
