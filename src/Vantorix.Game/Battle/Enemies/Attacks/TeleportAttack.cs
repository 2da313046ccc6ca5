using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The enemy vanishes from its formation, and reappears in the lower half of the field, where the ship flies. A mark
/// warns the player of it.
/// </summary>
public sealed class TeleportAttack(FormationAttacks attacks) : FormationAttack(attacks)
{
    // The course of an attack. The mark shows where the enemy will appear.
    const float SecondsInFormation = 3;
    const float ShrinkSeconds = 1;
    const float SecondsBeforeMove = 0.6f;
    const float SecondsBeforeMark = 1.5f;
    const float MarkSeconds = 1;
    const float GrowSeconds = 0.6f;
    const float SecondsAtTarget = 1;

    enum Animation
    {
        Flying,

        /// <summary>The enemy shrinks until it is gone.</summary>
        Shrinking,
        Growing,
    }

    Vector2 target;

    protected override IEnumerator Repeat()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsInFormation);
            while (Enemy.Status.IsFrozen)
                yield return null;
            Attacks.IsBackInFormation = false;
            Play(Animation.Shrinking);
            Enemy.IsTeleporting = true;
            yield return Wait.Seconds(ShrinkSeconds);
            Vanish();
            yield return Wait.Seconds(SecondsBeforeMove);
            // It is there already, but invisible and out of reach.
            Transform.Position = target;
            yield return Wait.Seconds(SecondsBeforeMark);
            BattleEffects.Spawn("TeleportWarning", target);
            yield return Wait.Seconds(MarkSeconds);
            Appear();
            yield return Wait.Seconds(GrowSeconds);
            Play(Animation.Flying);
            yield return Wait.Seconds(SecondsAtTarget);
            Attacks
                .TrackMove(Transform.TweenPosition(Attacks.SlotPosition, 1).Ease(Ease.Linear))
                .OnComplete(() => Attacks.IsBackInFormation = true);
        }
    }

    void Vanish()
    {
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.GetSide(Transform.Position));
        BattleEffects.Spawn("Teleport", Transform.Position);
        Enemy.SetHitBoxEnabled(false);
        target = new Vector2(GameRandom.Range(-3f, 3f), GameRandom.Range(-6f, -2f));
        Enemy.ShowMarks(false);
    }

    void Appear()
    {
        Enemy.SetHitBoxEnabled(true);
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.GetSide(target));
        BattleEffects.Spawn("Teleport", target);
        // The formation may have carried the enemy along since it moved there.
        Transform.Position = target;
        Play(Animation.Growing);
        Enemy.ShowMarks(true);
        Enemy.IsTeleporting = false;
    }

    void Play(Animation animation)
    {
        if (Enemy.Animator is not { } animator || !animator.Exists())
            return;
        animator.SetInt("state", animation == Animation.Flying ? 1 : 2);
        animator.SetBool("isHide", animation != Animation.Flying);
        animator.SetBool("isShow", animation == Animation.Growing);
    }
}
