using System.Collections;

namespace Vantorix.Game;

// The dive attack: the enemy leaves its formation, dives past the ship or at it, and comes back from above.
public partial class Enemy
{
    /// <summary>Height at which a dive ends, below the field.</summary>
    const float DiveEndY = -8;

    static readonly Color StraightDiveColor = Color.FromHex("#FFE14A");

    /// <summary>Seconds before each dive, drawn once per object.</summary>
    public float SecondsBetweenDives;
    public float DiveWarningSeconds = 1;

    /// <summary>Whether the current dive is aimed at the ship.</summary>
    public bool IsDiveAimed;

    /// <summary>Where the enemy reappears after a dive, relative to its formation.</summary>
    public Vector2 DiveReturnPosition = new(0, 8);
    public Vector2 DiveTarget;

    public void StartDiveAttack()
    {
        if (HasDiveAttack && GameObject.Active)
            diveRoutine = StartRoutine(RepeatDives());
    }

    IEnumerator RepeatDives()
    {
        do
        {
            yield return Wait.Seconds(0.4f);
            IsBackInFormation = false;
            yield return Wait.Seconds(SecondsBetweenDives);
            Tween swelling = OwnTransform.TweenScale(1.2f, 1);
            IsDiveAimed = AimedDiveChance >= GameRandom.Range(0, 101);
            FadeTint(IsDiveAimed ? AimedDiveColor : StraightDiveColor, 1);
            yield return Wait.Seconds(DiveWarningSeconds);
            FadeTint(NormalColor, 0.2f);
            // The enemy may still be swelling, because ice delays it.
            swelling.Stop();
            OwnTransform.TweenScale(1, 0.2f);
            TurnShieldOn();
            yield return IsDiveAimed ? DiveAtShip() : DiveStraight();
            OwnTransform.LocalPosition = DiveReturnPosition;
            OwnTransform.LocalRotation = 0;
            yield return WaitForMove(RegisterMove(OwnTransform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear)));
            IsBackInFormation = true;
            TurnShieldOff();
        } while (!IsSlotOutside);
        Despawn();
    }

    IEnumerator DiveStraight()
    {
        yield return WaitForMove(RegisterMove(OwnTransform.TweenY(DiveEndY, 1).Ease(Ease.InQuad)));
    }

    /// <summary>Dives through the ship, and on by a third of the distance.</summary>
    IEnumerator DiveAtShip()
    {
        Vector2 from = OwnTransform.Position;
        Vector2 shipPosition = TheShip.Transform?.Position ?? new Vector2(from.X, DiveEndY);
        DiveTarget = (4 * shipPosition - from) / 3;
        yield return WaitForMove(EnemyMoves.TurnFront(OwnTransform, shipPosition, 0.5f));
        yield return WaitForMove(RegisterMove(OwnTransform.TweenPosition(DiveTarget, 1.5f).Ease(Ease.Linear)));
    }

    void FadeTint(Color color, float seconds)
    {
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.IsAlive())
                part.TweenColor(color, seconds);
        }
    }
}
