using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The enemy vanishes from its formation, and reappears in the lower half of the field, where the ship flies. A mark
/// warns the player of it.
/// </summary>
public sealed class TeleportAttack(FormationAttacks attacks) : FormationAttack(attacks)
{
    // Values of the animator's parameter "state".
    const int FlyingState = 1;
    const int TeleportingState = 2;

    Vector2 target;

    protected override IEnumerator Repeat()
    {
        while (true)
        {
            yield return Wait.Seconds(3);
            while (Enemy.Status.IsFrozen)
                yield return null;
            Attacks.IsBackInFormation = false;
            SetAnimatorParameters(TeleportingState, hides: true, shows: false);
            Enemy.IsTeleporting = true;
            yield return Wait.Seconds(1);
            Vanish();
            yield return Wait.Seconds(0.6f);
            // It is there already, but invisible and out of reach.
            Transform.Position = target;
            yield return Wait.Seconds(1.5f);
            BattleEffects.Spawn("FxNotiTele", target);
            yield return Wait.Seconds(1);
            Appear();
            yield return Wait.Seconds(0.6f);
            SetAnimatorParameters(FlyingState, hides: false, shows: false);
            yield return Wait.Seconds(1);
            Attacks
                .TrackMove(Transform.TweenPosition(Attacks.SlotPosition, 1).Ease(Ease.Linear))
                .OnComplete(() => Attacks.IsBackInFormation = true);
        }
    }

    void Vanish()
    {
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.GetSide(Transform.Position));
        BattleEffects.Spawn("FxEnemyTele", Transform.Position);
        Enemy.SetHitBoxEnabled(false);
        target = new Vector2(GameRandom.Range(-3f, 3f), GameRandom.Range(-6f, -2f));
        Enemy.ShowMarks(false);
    }

    void Appear()
    {
        Enemy.SetHitBoxEnabled(true);
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.GetSide(target));
        BattleEffects.Spawn("FxEnemyTele", target);
        Transform.Position = target;
        SetAnimatorParameters(TeleportingState, hides: true, shows: true);
        Enemy.ShowMarks(true);
        Enemy.IsTeleporting = false;
    }

    /// <param name="hides">Whether the enemy shrinks until it is gone.</param>
    /// <param name="shows">Whether it grows again.</param>
    void SetAnimatorParameters(int state, bool hides, bool shows)
    {
        if (Enemy.Animator is not { } animator || !animator.Exists())
            return;
        animator.SetInt("state", state);
        animator.SetBool("isHide", hides);
        animator.SetBool("isShow", shows);
    }
}
