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

    public float SecondsFromSwingToThrow = 0.1f;
    public float SecondsAfterStroke = 1;
    public float SecondsAfterBladeCycle = 4;
    public float SecondsBeforeFirstStroke = 1;

    Routine? bladeRoutine;

    /// <summary>
    /// Shows the left blade from evolve level 1 on, and the right one from level 2 on. Super mode shows both.
    /// </summary>
    /// <param name="isActive">
    /// Whether the ship is firing. If not, the blades of super mode disappear, and the attack stops.
    /// </param>
    public void ShowAllowedBlades(bool isActive, int power)
    {
        bool hasSuperBlades = isActive && power == WeaponPower.SuperLevel;
        if (hasSuperBlades || Ship.EvolveStage >= 1)
            ShowBlade(ref LeftBlade, isLeft: true);
        else if (!isActive)
            LeftBlade?.GameObject.SetActive(false);
        if (hasSuperBlades || Ship.EvolveStage >= 2)
            ShowBlade(ref RightBlade, isLeft: false);
        else if (!isActive)
            RightBlade?.GameObject.SetActive(false);
        if (!isActive)
            StopBladeAttack();
    }

    static void ShowBlade(ref Ship13BattleBlade? blade, bool isLeft)
    {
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

    public void StartBladeAttack(int power)
    {
        if (IsAttackingWithBlades)
            return;
        StopRoutine(bladeRoutine);
        IsAttackingWithBlades = true;
        bladeRoutine = StartRoutine(AttackWithBlades(power));
    }

    /// <summary>
    /// Sets the number of strokes in a cycle, and the pauses after them. More evolved ships strike faster.
    /// </summary>
    public void UpdateBladeCooldowns(int power)
    {
        float cycleCooldown = 5.5f;
        float strokeCooldown = 0.2f;
        if (Ship.IsEvolved || power == WeaponPower.SuperLevel)
        {
            StrokesPerBlade = 6;
            cycleCooldown = 4;
            strokeCooldown = 0.1f;
        }
        else if (Ship.EvolveStage >= 2)
        {
            StrokesPerBlade = 4;
            cycleCooldown = 7 - power / 8f;
            strokeCooldown = 0.4f - power / 50f;
        }
        else if (Ship.EvolveStage == 1)
        {
            StrokesPerBlade = 2;
            cycleCooldown = 7 - power / 8f;
            strokeCooldown = 1;
        }
        float cooldownFactor = BattleSkins.OfShip(13) == 1 ? Ship13Skin1CooldownFactor : 1;
        SecondsAfterBladeCycle = cycleCooldown * cooldownFactor;
        SecondsAfterStroke = strokeCooldown * cooldownFactor;
    }

    /// <summary>
    /// Attacks until the battle is decided, with the cooldowns of the power level at which it was started.
    /// </summary>
    IEnumerator AttackWithBlades(int power)
    {
        while (true)
        {
            UpdateBladeCooldowns(power);
            bool hasBothBlades = RightBlade is { GameObject.IsActive: true };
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
    public void ThrowBlade(Vector2 position)
    {
        float bonusPerUpgrade = DamageBonusPerUpgrade[13];
        float fullFactor = 1 + bonusPerUpgrade * Damage.UpgradesOf(13);
        float effectiveFactor = 1 + bonusPerUpgrade * Damage.EffectiveUpgradesOf(13);
        // ShotDamage includes only the upgrades that count in this mode. This replaces their factor with the full one.
        float upgradeFactor = fullFactor / effectiveFactor;
        float baseDamage = ValueAtPower(Ship13MainDamage) * 2.5f * SuperWingDamageFactor * Ship13EvolveFactor;
        float damage = Damage.OfShot(13, baseDamage, upgradeFactor);
        PlayerBullet blade = Pools.Spawn<PlayerBullet>("BulletBlade13", position);
        blade.Initialise(
            BulletHitShape.Blade,
            damage,
            bulletSpeed: Power.Level == WeaponPower.SuperLevel ? 30 : 25,
            type: PlayerBullet.Ship13ThrownBlade
        );
        blade.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[BattleSkins.OfShip(13), ShotStrength.Strong]);
        SoundManager.SharedInstance.PlayEffect("Ship13Blade");
    }
}
