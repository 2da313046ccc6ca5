using System.Collections;

namespace Vantorix.Game;

/// <summary>The blades beside ship 13. They attack in cycles, and each stroke throws a piercing blade.</summary>
public sealed class Ship13Blades(PlayerController controller, Ship13Weapon weapon)
{
    const float SecondsBeforeFirstStroke = 1;
    const float SecondsFromSwingToThrow = 0.1f;

    /// <summary>The strokes of a cycle, and the pauses after each of them and after the whole cycle.</summary>
    readonly record struct AttackCycle(int StrokesPerBlade, float SecondsAfterStroke, float SecondsAfterCycle);

    /// <summary>Whether an attack cycle is running.</summary>
    public bool IsAttacking;

    Ship13BattleBlade? left;
    Ship13BattleBlade? right;
    Routine? routine;

    PlayerShip Ship => controller.Ship;

    /// <summary>
    /// Shows the left blade from evolve stage 1 on, and the right one from stage 2 on. Super mode shows both.
    /// </summary>
    /// <param name="isFiring">
    /// Whether the ship is firing. If not, the blades of super mode disappear, and the attack stops.
    /// </param>
    public void UpdateVisibility(bool isFiring, int power)
    {
        bool hasSuperBlades = isFiring && power == WeaponPower.SuperLevel;
        UpdateBlade(ref left, isLeft: true, hasSuperBlades || Ship.EvolveStage >= 1, isFiring);
        UpdateBlade(ref right, isLeft: false, hasSuperBlades || Ship.EvolveStage >= 2, isFiring);
        if (!isFiring)
            StopAttack();
    }

    /// <summary>Shows a blade that the ship has. Any other is hidden, but only if the ship is not firing.</summary>
    static void UpdateBlade(ref Ship13BattleBlade? blade, bool isLeft, bool hasBlade, bool isFiring)
    {
        if (hasBlade)
        {
            blade ??= Ship13BattleBlade.Create(isLeft);
            blade.GameObject.SetActive(true);
        }
        else if (!isFiring)
        {
            blade?.GameObject.SetActive(false);
        }
    }

    public void ShowLook(bool isGolden)
    {
        left?.ShowLook(isGolden);
        right?.ShowLook(isGolden);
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

    /// <summary>Returns the next cycle. The higher the evolve stage, the faster the blades strike.</summary>
    AttackCycle GetNextCycle(int power)
    {
        if (Ship.IsEvolved || power == WeaponPower.SuperLevel)
            return new(StrokesPerBlade: 6, SecondsAfterStroke: 0.1f, SecondsAfterCycle: 4);
        float secondsAfterCycle = 7 - power / 8f;
        return Ship.EvolveStage >= 2
            ? new(StrokesPerBlade: 4, SecondsAfterStroke: 0.4f - power / 50f, secondsAfterCycle)
            : new(StrokesPerBlade: 2, SecondsAfterStroke: 1, secondsAfterCycle);
    }

    /// <summary>
    /// Attacks until the battle is decided, with the speed of the power level at which it was started.
    /// </summary>
    IEnumerator Attack(int power)
    {
        while (true)
        {
            AttackCycle cycle = GetNextCycle(power);
            float pauseFactor = BattleSkins.GetSkin(13) == 1 ? 0.85f : 1;
            bool hasBothBlades = right is { GameObject.IsActive: true };
            yield return Wait.Seconds(SecondsBeforeFirstStroke);
            for (int stroke = 0; stroke < cycle.StrokesPerBlade; stroke++)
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
                    yield return Wait.Seconds(cycle.SecondsAfterStroke * pauseFactor);
                }
            }
            yield return Wait.Seconds(cycle.SecondsAfterCycle * pauseFactor);
        }
    }
}
