using System.Collections;

namespace Vantorix.Game;

/// <summary>The blades beside ship 13. They attack in cycles, and each stroke throws a piercing blade.</summary>
public sealed class Ship13Blades(PlayerController controller, Ship13Weapon weapon)
{
    const float SecondsBeforeFirstStroke = 1;
    const float SecondsFromSwingToThrow = 0.1f;

    /// <summary>Whether an attack cycle is running.</summary>
    public bool IsAttacking;

    Ship13BattleBlade? left;
    Ship13BattleBlade? right;

    /// <summary>Strokes per blade in a cycle.</summary>
    int strokesPerBlade = 2;
    float secondsAfterStroke;
    float secondsAfterCycle;
    Routine? routine;

    PlayerShip Ship => controller.Ship;

    /// <summary>
    /// Shows the left blade from evolve level 1 on, and the right one from level 2 on. Super mode shows both.
    /// </summary>
    /// <param name="isFiring">
    /// Whether the ship is firing. If not, the blades of super mode disappear, and the attack stops.
    /// </param>
    public void UpdateVisibility(bool isFiring, int power)
    {
        bool hasSuperBlades = isFiring && power == WeaponPower.SuperLevel;
        if (hasSuperBlades || Ship.EvolveStage >= 1)
            Show(ref left, isLeft: true);
        else if (!isFiring)
            left?.GameObject.SetActive(false);
        if (hasSuperBlades || Ship.EvolveStage >= 2)
            Show(ref right, isLeft: false);
        else if (!isFiring)
            right?.GameObject.SetActive(false);
        if (!isFiring)
            StopAttack();
    }

    static void Show(ref Ship13BattleBlade? blade, bool isLeft)
    {
        blade ??= Ship13BattleBlade.Create(isLeft);
        blade.GameObject.SetActive(true);
    }

    public void SetGoldenLook(bool isGolden)
    {
        left?.SetGoldenLook(isGolden);
        right?.SetGoldenLook(isGolden);
    }

    /// <summary>Hides both blades when another ship is selected or a life is lost.</summary>
    public void Hide()
    {
        left?.GameObject.SetActive(false);
        right?.GameObject.SetActive(false);
        StopAttack();
    }

    void StopAttack()
    {
        routine?.Stop();
        IsAttacking = false;
    }

    public void StartAttackIfShown(int power)
    {
        if (IsAttacking || left is not { GameObject.IsActive: true })
            return;
        routine?.Stop();
        IsAttacking = true;
        routine = controller.StartRoutine(Attack(power));
    }

    /// <summary>
    /// Sets the number of strokes in a cycle, and the pauses after them. More evolved ships strike faster.
    /// </summary>
    void UpdateCooldowns(int power)
    {
        float cycleCooldown = 5.5f;
        float strokeCooldown = 0.2f;
        if (Ship.IsEvolved || power == WeaponPower.SuperLevel)
        {
            strokesPerBlade = 6;
            cycleCooldown = 4;
            strokeCooldown = 0.1f;
        }
        else if (Ship.EvolveStage >= 2)
        {
            strokesPerBlade = 4;
            cycleCooldown = 7 - power / 8f;
            strokeCooldown = 0.4f - power / 50f;
        }
        else if (Ship.EvolveStage == 1)
        {
            strokesPerBlade = 2;
            cycleCooldown = 7 - power / 8f;
            strokeCooldown = 1;
        }
        float cooldownFactor = BattleSkins.GetSkinRef(13) == 1 ? 0.85f : 1;
        secondsAfterCycle = cycleCooldown * cooldownFactor;
        secondsAfterStroke = strokeCooldown * cooldownFactor;
    }

    /// <summary>
    /// Attacks until the battle is decided, with the cooldowns of the power level at which it was started.
    /// </summary>
    IEnumerator Attack(int power)
    {
        while (true)
        {
            UpdateCooldowns(power);
            bool hasBothBlades = right is { GameObject.IsActive: true };
            yield return Wait.Seconds(SecondsBeforeFirstStroke);
            for (int stroke = 0; stroke < strokesPerBlade; stroke++)
            {
                Ship13BattleBlade?[] blades = hasBothBlades ? [left, right] : [left];
                foreach (Ship13BattleBlade? blade in blades)
                {
                    if (BattleManager.IsDecided)
                        yield break;
                    blade?.Swing();
                    yield return Wait.Seconds(SecondsFromSwingToThrow);
                    if (blade != null)
                        weapon.ThrowBlade(blade.Transform.Position);
                    yield return Wait.Seconds(secondsAfterStroke);
                }
            }
            yield return Wait.Seconds(secondsAfterCycle);
        }
    }
}
