using System.Collections;

namespace Vantorix.Game;

// The fast attack: a dive, sometimes aimed at the ship.
public partial class Enemy
{
    const float DiveEndY = -8;

    /// <summary>Seconds before each dive, drawn once per object.</summary>
    public float loopFastAttack;
    public float delayFastAttack = 1;
    public bool isTargetPlayer;

    /// <summary>Where the enemy reappears after a dive, relative to its formation.</summary>
    public Vector2 posReFastAttack = new(0, 8);
    public Vector2 targetPlayer;

    public void StartFastAttack()
    {
        if (isFast && GameObject.Active)
            fastRoutine = StartRoutine(FastAttack());
    }

    IEnumerator FastAttack()
    {
        do
        {
            yield return Wait.Seconds(0.4f);
            isCheckReturn = false;
            yield return Wait.Seconds(loopFastAttack);
            Tween swelling = mTransform.TweenScale(1.2f, 1);
            FadeTint(CheckFastAttackPlayer() ? red : Color.Hex("#FFE14A"), 1);
            yield return Wait.Seconds(delayFastAttack);
            FadeTint(white, 0.2f);
            // Freezing may have delayed this tween.
            swelling.Kill();
            mTransform.TweenScale(1, 0.2f);
            enableShield();
            yield return isTargetPlayer ? DiveAtShip() : DiveStraight();
            mTransform.LocalPosition = posReFastAttack;
            mTransform.LocalRotation = 0;
            yield return WaitForMove(Track(mTransform.TweenPosition(SlotPosition, 1.5f).Ease(Ease.Linear)));
            isCheckReturn = true;
            disableShield();
        } while (!IsSlotOutside);
        Des();
    }

    IEnumerator DiveStraight()
    {
        yield return WaitForMove(Track(mTransform.TweenY(DiveEndY, 1).Ease(Ease.InQuad)));
    }

    /// <summary>Dives through the ship, and on by a third of the distance.</summary>
    IEnumerator DiveAtShip()
    {
        Vector2 from = mTransform.Position;
        Vector2 shipPosition = TheShip.Transform?.Position ?? new Vector2(from.X, DiveEndY);
        targetPlayer = (4 * shipPosition - from) / 3;
        yield return WaitForMove(EnemyMoves.TurnFront(mTransform, shipPosition, 0.5f));
        yield return WaitForMove(Track(mTransform.TweenPosition(targetPlayer, 1.5f).Ease(Ease.Linear)));
    }

    public bool CheckFastAttackPlayer() => isTargetPlayer = rateTargetPlayer >= Rng.Range(0, 101);

    void FadeTint(Color color, float seconds)
    {
        foreach (SpriteRenderer? part in new[] { sprBody, sprLeft, sprRight })
        {
            if (part.IsAlive())
                part.TweenColor(color, seconds);
        }
    }
}
