namespace Vantorix.Game;

// The special rules for the tutorial's boss.
public partial class Enemy
{
    void StartTutorialBoss()
    {
        if (!GameContext.Instance.enableDropShipTutorial && isBoss)
        {
            GameContext.Instance.enableDropShipTutorial = true;
            Invoke(nameof(EnableDropShipTutorial), 0.5f);
        }
        if (mMGBossController == null)
            return;
        mMGBossController.canTakeDamage = false;
        Invoke(nameof(EnableHitDamageTutorial), 4);
        Invoke(nameof(StartTutorialShoot), 10);
    }

    public void EnableHitDamageTutorial()
    {
        if (mMGBossController != null)
            mMGBossController.canTakeDamage = true;
    }

    public void EnableDropShipTutorial() => dropShipTutorial = true;

    public void StartTutorialShoot()
    {
        AnalyticsManager.Instance.SetGameStateProperties(6);
        if (mMGBossController != null)
            mMGBossController.actionsEnabled = true;
    }

    public void MoveBossOut() =>
        Track(mTransform.TweenPosition(mTransform.Position + new Vector2(0, 12), 4).Ease(Ease.InQuint))
            .OnComplete(InstantDestroy);
}
