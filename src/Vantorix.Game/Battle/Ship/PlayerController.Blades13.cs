using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The blades beside ship 13. They attack in cycles, and each stroke throws a piercing blade.</summary>
public partial class PlayerController
{
    const float Ship13Skin1CooldownFactor = 0.85f;

    public Ship13BattleBlade? LeftBlade;
    public Ship13BattleBlade? RightBlade;

    /// <summary>Whether an attack cycle is running.</summary>
    public bool IsAttackingWithBlades;

    /// <summary>Strokes per blade in a cycle.</summary>
    public int StrokesPerBlade = 2;

    // Seconds between a swing and its thrown blade, after each stroke, after a cycle, and before the first stroke.
    public float SecondsFromSwingToThrow = 0.1f;
    public float SecondsAfterStroke = 1;
    public float SecondsAfterBladeCycle = 4;
    public float SecondsBeforeFirstStroke = 1;

    Routine? bladeRoutine;

    /// <summary>
    /// Shows the blades that the power and evolve levels allow. If <paramref name="isActive"/> is false, also hides the
    /// others and stops the attack.
    /// </summary>
    public void ShowAllowedBlades(bool isActive, int lvBull)
    {
        bool isSuper = lvBull == SuperModePower;
        ShowBlade(ref LeftBlade, true, isSuper || Ship.EvolveLevel > 0, !isActive && Ship.EvolveLevel == 0);
        ShowBlade(ref RightBlade, false, isSuper || Ship.EvolveLevel > 1, !isActive && Ship.EvolveLevel <= 1);
        if (!isActive)
            StopBladeAttack();
    }

    static void ShowBlade(ref Ship13BattleBlade? blade, bool isLeft, bool show, bool hide)
    {
        if (hide)
        {
            blade?.GameObject.SetActive(false);
            return;
        }
        if (!show)
            return;
        blade ??= Ship13BattleBlade.Create(isLeft);
        blade.GameObject.SetActive(true);
    }

    /// <summary>Hides both blades when another ship is selected or a life is lost.</summary>
    internal void HideBlades()
    {
        LeftBlade?.GameObject.SetActive(false);
        RightBlade?.GameObject.SetActive(false);
        StopBladeAttack();
    }

    public void StopBladeAttack()
    {
        StopRoutine(bladeRoutine);
        IsAttackingWithBlades = false;
    }

    public void StartBladeAttack(int lvBull)
    {
        if (IsAttackingWithBlades)
            return;
        StopRoutine(bladeRoutine);
        IsAttackingWithBlades = true;
        bladeRoutine = StartRoutine(AttackWithBlades(lvBull));
    }

    public void UpdateBladeCooldowns(int lvBull)
    {
        float cycleCooldown = 5.5f;
        float strokeCooldown = 0.2f;
        if (Ship.IsEvolved || lvBull == SuperModePower)
        {
            StrokesPerBlade = 6;
            cycleCooldown = 4;
            strokeCooldown = 0.1f;
        }
        else if (Ship.EvolveLevel >= 2)
        {
            StrokesPerBlade = 4;
            cycleCooldown = 7 - lvBull / 8f;
            strokeCooldown = 0.4f - lvBull / 50f;
        }
        else if (Ship.EvolveLevel == 1)
        {
            StrokesPerBlade = 2;
            cycleCooldown = 7 - lvBull / 8f;
            strokeCooldown = 1;
        }
        float cooldownFactor = PlayerState.SkinOf(13) == 1 ? Ship13Skin1CooldownFactor : 1;
        SecondsAfterBladeCycle = cycleCooldown * cooldownFactor;
        SecondsAfterStroke = strokeCooldown * cooldownFactor;
    }

    /// <summary>
    /// Attacks until the battle is decided, with the cooldowns of the power level at which it was started.
    /// </summary>
    IEnumerator AttackWithBlades(int lvBull)
    {
        while (true)
        {
            UpdateBladeCooldowns(lvBull);
            bool hasBothBlades = RightBlade is { GameObject.Active: true };
            yield return Wait.Seconds(SecondsBeforeFirstStroke);
            for (int stroke = 0; stroke < StrokesPerBlade; stroke++)
            {
                Ship13BattleBlade?[] blades = hasBothBlades ? [LeftBlade, RightBlade] : [LeftBlade];
                foreach (Ship13BattleBlade? blade in blades)
                {
                    if (BattleManager.IsDecided)
                        yield break;
                    blade?.Swing();
                    yield return Wait.Seconds(SecondsFromSwingToThrow);
                    if (blade != null)
                        ThrowBlade(blade.Transform.Position);
                    yield return Wait.Seconds(SecondsAfterStroke);
                }
            }
            yield return Wait.Seconds(SecondsAfterBladeCycle);
        }
    }

    /// <summary>Throws a blade. Its upgrades count even in modes that make all players equal.</summary>
    public void ThrowBlade(Vector2 posFire)
    {
        float factorPerUpgrade = DamageBonusPerUpgrade[13];
        // ShotDamage applies only the upgrades that count in this mode, so replace their factor with the full one.
        float upgradeFactor =
            (1 + factorPerUpgrade * GetWeaponUpgrades(13)) / (1 + factorPerUpgrade * EffectiveUpgrades(13));
        float baseDamage = ValueAtPower(Ship13MainDamage) * 2.5f * SuperWingDamageFactor * EvolveFactor13;
        float damage = ShotDamage(13, baseDamage, upgradeFactor);
        PlayerBullet blade = Pools.Spawn<PlayerBullet>("BulletBlade13", posFire);
        blade.Initialise(
            BulletHitShape.Blade,
            damage,
            WeaponPower == SuperModePower ? 30 : 25,
            type: PlayerBullet.ThrownBlade13
        );
        blade.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[PlayerState.SkinOf(13), ShotStrength.Strong]);
        SoundManager.SharedInstance.PlayEffect("Ship13Blade");
    }
}
