using System.Collections;

namespace Vantorix.Game;

// The teleport attack: the enemy vanishes from its formation, and reappears in the lower half of the field, where the
// ship flies. A mark warns the player of it.
public partial class Enemy
{
    // Values of the animator's parameter "state".
    const int FlyingState = 1;
    const int TeleportingState = 2;

    public Vector2 TeleportTarget;

    public void StartTeleportAttack()
    {
        if (HasTeleportAttack && GameObject.IsActive)
            teleportRoutine = StartRoutine(RepeatTeleports());
    }

    IEnumerator RepeatTeleports()
    {
        while (true)
        {
            yield return Wait.Seconds(3);
            while (IsFrozen)
                yield return null;
            IsBackInFormation = false;
            SetAnimatorParameters(TeleportingState, hides: true, shows: false);
            IsTeleporting = true;
            yield return Wait.Seconds(1);
            Vanish();
            yield return Wait.Seconds(0.6f);
            // It is there already, but invisible and out of reach.
            Transform.Position = TeleportTarget;
            yield return Wait.Seconds(1.5f);
            BattleEffects.Spawn("FxNotiTele", TeleportTarget);
            yield return Wait.Seconds(1);
            Appear();
            yield return Wait.Seconds(0.6f);
            SetAnimatorParameters(FlyingState, hides: false, shows: false);
            yield return Wait.Seconds(1);
            RegisterMove(Transform.TweenPosition(SlotPosition, 1).Ease(Ease.Linear))
                .OnComplete(() => IsBackInFormation = true);
        }
    }

    void Vanish()
    {
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.SideOf(Transform.Position));
        BattleEffects.Spawn("FxEnemyTele", Transform.Position);
        SetHitBoxEnabled(false);
        TeleportTarget = new Vector2(GameRandom.Range(-3f, 3f), GameRandom.Range(-6f, -2f));
        ShowMarks(false);
    }

    void Appear()
    {
        SetHitBoxEnabled(true);
        SoundManager.Instance.PlayEffect(Sounds.Teleport, side: SoundManager.SideOf(TeleportTarget));
        BattleEffects.Spawn("FxEnemyTele", TeleportTarget);
        Transform.Position = TeleportTarget;
        SetAnimatorParameters(TeleportingState, hides: true, shows: true);
        ShowMarks(true);
        IsTeleporting = false;
    }

    /// <param name="hides">Whether the enemy shrinks until it is gone.</param>
    /// <param name="shows">Whether it grows again.</param>
    void SetAnimatorParameters(int state, bool hides, bool shows)
    {
        if (!Animator.Exists())
            return;
        Animator.SetInt("state", state);
        Animator.SetBool("isHide", hides);
        Animator.SetBool("isShow", shows);
    }

    internal void SetHitBoxEnabled(bool isEnabled)
    {
        if (BoxCollider.Exists())
            BoxCollider.Enabled = isEnabled;
    }

    /// <summary>Shows or hides the enemy's marks. During a teleport, they would reveal where it is.</summary>
    internal void ShowMarks(bool isVisible)
    {
        PowerUpMark?.SetActive(isVisible && HasPowerUp);
        DeathShotMark?.SetActive(isVisible && HasDeathShot);
        FrostMark?.SetActive(isVisible && IsFrostEnemy);
    }
}
