namespace Vantorix.Game;

// Health and armour of the ship. A hit that is not evaded reduces the armour first.
public sealed partial class ShipStatsManager
{
    const float ACTIVE_SAFE_ZONE_HP_TIME = 1.5f;
    const float ACTIVE_SAVE_ZONE_ARMOR_TIME = 0.5f;
    const float BerserkSeconds = 50;
    const float BerserkDamage = 100;

    public int hp { get; private set; } = BaseHp;
    int armor;

    /// <summary>For tests: whether hits that would destroy the ship are ignored.</summary>
    public bool IsUndying { get; set; }

    static UIUniverseXGameplay.Post? Screen => UniverseXEvent.ReadPost<UIUniverseXGameplay.Post>();

    static void Protect(float seconds)
    {
        if (Player.instanceExists)
            Player.Instance.ActivateSafeZone(seconds);
    }

    /// <summary>
    /// Health. Setting a lower value is a hit, which may be evaded or absorbed; setting a higher one heals.
    /// </summary>
    public int Hp
    {
        get => hp;
        set
        {
            if (value < 1 && IsUndying)
                return;
            int damage = hp - value;
            if (damage >= 1 && !TakeHit(ref value, ref damage))
                return;
            if (value < 1 && RemoveTalentSkill(CONSTANTS.TALENT_SKILL.BERSERKER))
            {
                GoBerserk();
                value = 1;
            }
            else if (damage >= 1)
            {
                Screen?.DamageReceiving?.Invoke(damage, CONSTANTS.DAMAGE_TYPE.HP);
                Protect(ACTIVE_SAFE_ZONE_HP_TIME);
            }
            hp = Math.Clamp(value, 0, MaxHp);
            _OnHpChange?.Invoke(hp);
        }
    }

    /// <summary>
    /// Lets the ship evade the hit or its armour absorb it. Returns false if no damage reaches the health.
    /// </summary>
    bool TakeHit(ref int value, ref int damage)
    {
        if (Utilities.PercentRandom(TotalEvade / 100))
        {
            Screen?.PlayCharacterVFX?.Invoke(UIUniverseXGameplay.HitEvadedEffect);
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
            damage = hp - value;
            Armor = 0;
        }
        return true;
    }

    void GoBerserk()
    {
        Screen?.PlayCharacterVFX?.Invoke(UIUniverseXGameplay.BerserkEffect);
        Screen?.UpdateTalentSkill?.Invoke(CONSTANTS.TALENT_SKILL.BERSERKER, false);
        SetBooster(CONSTANTS.BOOSTER.ATTACK, BerserkSeconds, BerserkDamage);
        Protect(ACTIVE_SAFE_ZONE_HP_TIME);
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
                Screen?.DamageReceiving?.Invoke(armor - value, CONSTANTS.DAMAGE_TYPE.ARMOR);
                Protect(ACTIVE_SAVE_ZONE_ARMOR_TIME);
            }
            else
            {
                Screen?.PlayAnim?.Invoke(UIUniverseXGameplayAnim.ANIM.ARMOR_SHOW);
            }
            if (value == 0)
                Screen?.PlayAnim?.Invoke(UIUniverseXGameplayAnim.ANIM.ARMOR_HIDE);
            armor = value;
            _OnArmorChange?.Invoke(value);
        }
    }

    /// <summary>Heals the ship, with sound and a visual effect.</summary>
    public void Heal(int points)
    {
        Hp += points;
        SoundManager.Instance.PlaySoundFx("heal", dupDelay: 0.5f);
        MGEffectAttacher light = Pools.Spawn<MGEffectAttacher>(
            "UniverseX/Effects/HealOnce",
            Player.Instance.Transform.Position
        );
        light.target = Player.Instance.Transform;
        light.detachDelay = 2;
    }
}
