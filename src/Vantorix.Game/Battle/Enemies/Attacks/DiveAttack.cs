using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The enemy swells and changes its colour as a warning. It then dives past the ship or at it, and comes back from
/// above.
/// </summary>
public sealed class DiveAttack(FormationAttacks attacks) : FormationAttack(attacks)
{
    /// <summary>Height at which a dive ends, below the field.</summary>
    const float EndY = -8;

    /// <summary>Seconds after a dive in which the enemy still settles into its slot.</summary>
    const float SettlingSeconds = 0.4f;
    const float WarningSeconds = 1;
    const float WarningScale = 1.2f;
    const float StraightDiveSeconds = 1;
    const float AimedDiveSeconds = 1.5f;
    const float ReturnSeconds = 1.5f;

    // The colours of the warning.
    static readonly Color StraightColor = Color.FromHex("#FFE14A");
    static readonly Color AimedColor = Color.FromHex("#FF4A4A");

    /// <summary>Where the enemy reappears after a dive, relative to its formation.</summary>
    public Vector2 ReturnPosition = new(0, 9);

    /// <summary>Seconds before each dive.</summary>
    public float Interval;

    /// <summary>Chance in percent that a dive aims at the ship.</summary>
    public float AimedChance;

    protected override IEnumerator Repeat()
    {
        do
        {
            yield return Wait.Seconds(SettlingSeconds);
            Attacks.IsBackInFormation = false;
            yield return Wait.Seconds(Interval);
            Tween swelling = Transform.TweenScale(WarningScale, WarningSeconds);
            bool isAimed = AimedChance >= GameRandom.Range(0, 101);
            Enemy.FadeTint(isAimed ? AimedColor : StraightColor, WarningSeconds);
            yield return Wait.Seconds(WarningSeconds);
            Enemy.FadeTint(Color.White, 0.2f);
            // The enemy may still be swelling, because ice delays it.
            swelling.Stop();
            Transform.TweenScale(1, 0.2f);
            Enemy.Shield.TurnOn();
            yield return isAimed ? DiveAtShip() : DiveStraight();
            yield return ReturnToSlot();
            Enemy.Shield.TurnOff();
        } while (!Attacks.IsSlotOutside);
        Enemy.Despawn();
    }

    IEnumerator DiveStraight() =>
        WaitForMove(Attacks.TrackMove(Transform.TweenY(EndY, StraightDiveSeconds).Ease(Ease.InQuad)));

    /// <summary>Dives through the place of the ship, and on by a third of the distance.</summary>
    IEnumerator DiveAtShip()
    {
        Vector2 from = Transform.Position;
        Vector2 shipPosition = TheShip.Transform?.Position ?? new Vector2(from.X, EndY);
        // The same as shipPosition + (shipPosition - from) / 3.
        Vector2 target = (4 * shipPosition - from) / 3;
        yield return WaitForMove(EnemyMoves.TurnTowards(Transform, shipPosition, 0.5f));
        Tween dive = Transform.TweenPosition(target, AimedDiveSeconds).Ease(Ease.Linear);
        yield return WaitForMove(Attacks.TrackMove(dive));
    }

    /// <summary>Flies from above the field into the slot.</summary>
    IEnumerator ReturnToSlot()
    {
        Transform.LocalPosition = ReturnPosition;
        Transform.LocalRotation = 0;
        Tween flight = Transform.TweenPosition(Attacks.SlotPosition, ReturnSeconds).Ease(Ease.Linear);
        yield return WaitForMove(Attacks.TrackMove(flight));
        Attacks.IsBackInFormation = true;
    }
}
