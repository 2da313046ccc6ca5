using System.Collections;

namespace Vantorix.Game;

// The dive attack: the enemy swells and changes its colour as a warning. It then leaves its formation, dives past the
// ship or at it, and comes back from above.
public partial class Enemy
{
    /// <summary>Height at which a dive ends, below the field.</summary>
    const float DiveEndY = -8;
    const float DiveWarningSeconds = 1;

    // The colours of the warning.
    static readonly Color StraightDiveColor = Color.FromHex("#FFE14A");
    static readonly Color AimedDiveColor = Color.FromHex("#FF4A4A");

    /// <summary>Seconds before each dive, drawn once per object.</summary>
    public float SecondsBetweenDives;

    /// <summary>Where the enemy reappears after a dive, relative to its formation.</summary>
    public Vector2 DiveReturnPosition = new(0, 8);

    public void StartDiveAttack()
    {
        if (HasDiveAttack && GameObject.IsActive)
            diveRoutine = StartRoutine(RepeatDives());
    }

    IEnumerator RepeatDives()
    {
        do
        {
            yield return Wait.Seconds(0.4f);
            IsBackInFormation = false;
            yield return Wait.Seconds(SecondsBetweenDives);
            Tween swelling = Transform.TweenScale(1.2f, 1);
            bool isAimed = AimedDiveChance >= GameRandom.Range(0, 101);
            FadeTint(isAimed ? AimedDiveColor : StraightDiveColor, 1);
            yield return Wait.Seconds(DiveWarningSeconds);
            FadeTint(Color.White, 0.2f);
            // The enemy may still be swelling, because ice delays it.
            swelling.Stop();
            Transform.TweenScale(1, 0.2f);
            TurnShieldOn();
            yield return isAimed ? DiveAtShip() : DiveStraight();
            Transform.LocalPosition = DiveReturnPosition;
            Transform.LocalRotation = 0;
            yield return WaitForMove(RegisterMove(Transform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear)));
            IsBackInFormation = true;
            TurnShieldOff();
        } while (!IsSlotOutside);
        Despawn();
    }

    IEnumerator DiveStraight()
    {
        yield return WaitForMove(RegisterMove(Transform.TweenY(DiveEndY, 1).Ease(Ease.InQuad)));
    }

    /// <summary>Dives through the ship, and on by a third of the distance.</summary>
    IEnumerator DiveAtShip()
    {
        Vector2 from = Transform.Position;
        Vector2 shipPosition = TheShip.Transform?.Position ?? new Vector2(from.X, DiveEndY);
        Vector2 target = (4 * shipPosition - from) / 3;
        yield return WaitForMove(EnemyMoves.TurnFront(Transform, shipPosition, 0.5f));
        yield return WaitForMove(RegisterMove(Transform.TweenPosition(target, 1.5f).Ease(Ease.Linear)));
    }

    void FadeTint(Color color, float seconds)
    {
        foreach (SpriteRenderer? part in TintedSprites)
        {
            if (part.Exists())
                part.TweenColor(color, seconds);
        }
    }
}
