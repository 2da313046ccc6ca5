using System.Collections;

namespace Vantorix.Game;

// The teleport attack: the enemy vanishes, and reappears with a warning where the ship flies.
public partial class Enemy
{
    public Vector2 newPosTele;

    public void StartTeleAttack()
    {
        if (isTeleAttack && GameObject.Active)
            teleRoutine = StartRoutine(TeleAttack());
    }

    IEnumerator TeleAttack()
    {
        while (true)
        {
            yield return Wait.Seconds(3);
            while (checkFrozen)
                yield return null;
            isCheckReturn = false;
            SetAnimatorParameters(state: 2, hides: true, shows: false);
            isTeleporting = true;
            yield return Wait.Seconds(1);
            Vanish();
            yield return Wait.Seconds(0.6f);
            mTransform.Position = newPosTele;
            yield return Wait.Seconds(1.5f);
            BattleEffects.Spawn("FxNotiTele", newPosTele);
            yield return Wait.Seconds(1);
            Appear();
            yield return Wait.Seconds(0.6f);
            SetAnimatorParameters(state: 1, hides: false, shows: false);
            yield return Wait.Seconds(1);
            Track(mTransform.TweenPosition(SlotPosition, 1).Ease(Ease.Linear)).OnComplete(() => isCheckReturn = true);
        }
    }

    void Vanish()
    {
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_TELEPORT, side: SoundManager.PanOf(mTransform.Position));
        BattleEffects.Spawn("FxEnemyTele", mTransform.Position);
        SetHitBoxEnabled(false);
        newPosTele = new Vector2(Rng.Range(-3f, 3f), Rng.Range(-6f, -2f));
        ShowMarks(false);
    }

    void Appear()
    {
        SetHitBoxEnabled(true);
        SoundManager.Instance.PlaySoundFx(Sounds.SOUND_TELEPORT, side: SoundManager.PanOf(newPosTele));
        BattleEffects.Spawn("FxEnemyTele", newPosTele);
        mTransform.Position = newPosTele;
        SetAnimatorParameters(state: 2, hides: true, shows: true);
        ShowMarks(true);
        isTeleporting = false;
    }

    void SetAnimatorParameters(int state, bool hides, bool shows)
    {
        if (!mAnimator.IsAlive())
            return;
        mAnimator.SetInt("state", state);
        mAnimator.SetBool("isHide", hides);
        mAnimator.SetBool("isShow", shows);
    }

    internal void SetHitBoxEnabled(bool on)
    {
        if (boxCollider.IsAlive())
            boxCollider.Enabled = on;
    }

    /// <summary>Shows or hides the enemy's marks, which would show a wrong position during a teleport.</summary>
    internal void ShowMarks(bool on)
    {
        fxPowerUp?.SetActive(on && CarriesPowerUp);
        fxFire?.SetActive(on && HasDeathShot);
        fxFrozenAtt?.SetActive(on && isFrozenAttack);
    }
}
