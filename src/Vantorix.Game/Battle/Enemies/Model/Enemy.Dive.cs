using System.Collections;

namespace Vantorix.Game;

// The fast attack: a dive, sometimes aimed at the ship.
public partial class Enemy
{
    const float DiveEndY = -8;

    /// <summary>Seconds before each dive, drawn once per object.</summary>
    public float SecondsBetweenDives;
    public float DiveWarningSeconds = 1;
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
            FadeTint(RollDiveAim() ? AimedDiveColor : Color.FromHex("#FFE14A"), 1);
            yield return Wait.Seconds(DiveWarningSeconds);
            FadeTint(NormalColor, 0.2f);
            // Freezing may have delayed this tween.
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

    public bool RollDiveAim() => IsDiveAimed = AimedDiveChance >= GameRandom.Range(0, 101);

    void FadeTint(Color color, float seconds)
    {
        foreach (SpriteRenderer? part in new[] { BodySprite, LeftWingSprite, RightWingSprite })
        {
            if (part.IsAlive())
                part.TweenColor(color, seconds);
        }
    }
}
