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
    const float WarningSeconds = 1;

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
            yield return Wait.Seconds(0.4f);
            Attacks.IsBackInFormation = false;
            yield return Wait.Seconds(Interval);
            Tween swelling = Transform.TweenScale(1.2f, 1);
            bool isAimed = AimedChance >= GameRandom.Range(0, 101);
            Enemy.FadeTint(isAimed ? AimedColor : StraightColor, 1);
            yield return Wait.Seconds(WarningSeconds);
            Enemy.FadeTint(Color.White, 0.2f);
            // The enemy may still be swelling, because ice delays it.
            swelling.Stop();
            Transform.TweenScale(1, 0.2f);
            Enemy.Shield.TurnOn();
            yield return isAimed ? DiveAtShip() : DiveStraight();
            Transform.LocalPosition = ReturnPosition;
            Transform.LocalRotation = 0;
            Tween returning = Transform.TweenPosition(Attacks.SlotPosition, 1.5f).Ease(Ease.Linear);
            yield return WaitForMove(Attacks.TrackMove(returning));
            Attacks.IsBackInFormation = true;
            Enemy.Shield.TurnOff();
        } while (!Attacks.IsSlotOutside);
        Enemy.Despawn();
    }

    IEnumerator DiveStraight() => WaitForMove(Attacks.TrackMove(Transform.TweenY(EndY, 1).Ease(Ease.InQuad)));

    /// <summary>Dives through the ship, and on by a third of the distance.</summary>
    IEnumerator DiveAtShip()
    {
        Vector2 from = Transform.Position;
        Vector2 shipPosition = TheShip.Transform?.Position ?? new Vector2(from.X, EndY);
        Vector2 target = (4 * shipPosition - from) / 3;
        yield return WaitForMove(EnemyMoves.TurnTowards(Transform, shipPosition, 0.5f));
        yield return WaitForMove(Attacks.TrackMove(Transform.TweenPosition(target, 1.5f).Ease(Ease.Linear)));
    }
}
