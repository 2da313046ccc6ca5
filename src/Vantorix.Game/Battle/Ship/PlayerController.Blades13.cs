using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>The blades beside ship 13. They attack in cycles, and each stroke throws a piercing blade.</summary>
public partial class PlayerController
{
    const float Skin1CooldownFactor = 0.85f;

    public BladeShip13? blade13Left;
    public BladeShip13? blade13Right;

    /// <summary>Whether an attack cycle is running.</summary>
    public bool isBladeAttack;

    /// <summary>Strokes per blade in a cycle.</summary>
    public int countHit13 = 2;

    // Seconds between a swing and its thrown blade, after each stroke, after a cycle, and before the first stroke.
    public float timeFire13 = 0.1f;
    public float timeCooldown13 = 1;
    public float timeCooldown13Loop = 4;
    public float timeCooldown13Start = 1;

    Routine? corFire13;

    /// <summary>
    /// Shows the blades that the power and evolve levels allow. If <paramref name="isActive"/> is false, also hides the
    /// others and stops the attack.
    /// </summary>
    public void ActivateBlade13(bool isActive, int lvBull)
    {
        bool isSuper = lvBull == SUPER_LEVEL_BULL;
        ShowBlade(ref blade13Left, true, isSuper || player.evolveLevel > 0, !isActive && player.evolveLevel == 0);
        ShowBlade(ref blade13Right, false, isSuper || player.evolveLevel > 1, !isActive && player.evolveLevel <= 1);
        if (!isActive)
            StopBlade13();
    }

    static void ShowBlade(ref BladeShip13? blade, bool isLeft, bool show, bool hide)
    {
        if (hide)
        {
            blade?.GameObject.SetActive(false);
            return;
        }
        if (!show)
            return;
        blade ??= BladeShip13.Make(isLeft);
        blade.GameObject.SetActive(true);
    }

    /// <summary>Hides both blades when another ship is selected or a life is lost.</summary>
    internal void HideBlades13()
    {
        blade13Left?.GameObject.SetActive(false);
        blade13Right?.GameObject.SetActive(false);
        StopBlade13();
    }

    public void StopBlade13()
    {
        StopRoutine(corFire13);
        isBladeAttack = false;
    }

    public void Fire_Blade13(int lvBull)
    {
        if (isBladeAttack)
            return;
        StopRoutine(corFire13);
        isBladeAttack = true;
        corFire13 = StartRoutine(BladeCycle13(lvBull));
    }

    public void SetCooldownSkill13(int lvBull)
    {
        float cycleCooldown = 5.5f;
        float strokeCooldown = 0.2f;
        if (player.IsEvolving || lvBull == SUPER_LEVEL_BULL)
        {
            countHit13 = 6;
            cycleCooldown = 4;
            strokeCooldown = 0.1f;
        }
        else if (player.evolveLevel >= 2)
        {
            countHit13 = 4;
            cycleCooldown = 7 - lvBull / 8f;
            strokeCooldown = 0.4f - lvBull / 50f;
        }
        else if (player.evolveLevel == 1)
        {
            countHit13 = 2;
            cycleCooldown = 7 - lvBull / 8f;
            strokeCooldown = 1;
        }
        float cooldownFactor = ItemManager.SkinOf(13) == 1 ? Skin1CooldownFactor : 1;
        timeCooldown13Loop = cycleCooldown * cooldownFactor;
        timeCooldown13 = strokeCooldown * cooldownFactor;
    }

    /// <summary>
    /// Attacks until the battle is decided, with the cooldowns of the power level at which it was started.
    /// </summary>
    IEnumerator BladeCycle13(int lvBull)
    {
        while (true)
        {
            SetCooldownSkill13(lvBull);
            bool hasBothBlades = blade13Right is { GameObject.Active: true };
            yield return Wait.Seconds(timeCooldown13Start);
            for (int stroke = 0; stroke < countHit13; stroke++)
            {
                BladeShip13?[] blades = hasBothBlades ? [blade13Left, blade13Right] : [blade13Left];
                foreach (BladeShip13? blade in blades)
                {
                    if (GameManager.IsDecided)
                        yield break;
                    blade?.BladeAttackAnim();
                    yield return Wait.Seconds(timeFire13);
                    if (blade != null)
                        BladeSkill13(blade.Transform.Position);
                    yield return Wait.Seconds(timeCooldown13);
                }
            }
            yield return Wait.Seconds(timeCooldown13Loop);
        }
    }

    /// <summary>Throws a blade. Its upgrades count even in modes that make all players equal.</summary>
    public void BladeSkill13(Vector2 posFire)
    {
        float factorPerUpgrade = bull_upgrMultPer[13];
        // ShotDamage applies only the upgrades that count in this mode, so replace their factor with the full one.
        float upgradeFactor =
            (1 + factorPerUpgrade * GetLevelPower(13)) / (1 + factorPerUpgrade * EffectiveUpgrades(13));
        float baseDamage = ValueAtLevel(bullet13MainDamage) * 2.5f * SuperWingDamageFactor * EvolveFactor13;
        float damage = ShotDamage(13, baseDamage, upgradeFactor);
        BulletController blade = Pools.Spawn<BulletController>("BulletBlade13", posFire);
        blade.setBull(
            BulletBox.Blade,
            damage,
            levelBull == SUPER_LEVEL_BULL ? 30 : 25,
            type: BulletController.BULLET_BLADE_13
        );
        blade.SetSprite(MGBulletConfig.instance.ship13_bullMain_sprites[ItemManager.SkinOf(13), ShotStrength.Strong]);
        SoundManager.instance.PlaySoundFx("Ship13Blade");
    }
}
