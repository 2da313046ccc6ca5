namespace Vantorix.Game;

/// <summary>Fires a gun with its recoil and fire animation, once or several times.</summary>
public partial class GunFireAnimation : ScriptedAnimation
{
    public Animator? Animator;
    public AnimatorGroup? AnimatorGroup;
    public string StateName = "";
    public string FireStateSuffix = "_Fire";
    public Vector2 RecoilStart;
    public Vector2 RecoilEnd;
    public Vector2 SecondRecoilStart;
    public Vector2 SecondRecoilEnd;
    public float RecoilSeconds = 1;
    public float RecoilTimeFactor = 1;

    /// <summary>Second part that recoils as well.</summary>
    public Transform? SecondTarget;
    public BaseShot? Shot;

    /// <summary>Path of the shot below the boss's animation, used when <see cref="Shot"/> is not set.</summary>
    public string ShotPath = "";
    public Tween? RecoilTween;
    public Tween? SecondRecoilTween;
    public bool IsPlaying;

    protected override void PlayOnce()
    {
        if (!CanFire())
            return;
        base.PlayOnce();
        Stop(true);
        IsPlaying = true;
        Recoil();
        if (Shot.IsAlive())
            Owner?.FireShot(Shot);
        else if (ShotPath != "")
            Owner?.FireShotAt(ShotPath);
    }

    bool CanFire()
    {
        if (
            !Target.GameObject.Active
            || !Enabled
            || !BattleManager.IsPlaying
            || GetInParent<BossController>() is { IsJumping: true }
        )
            return false;
        if (Shot.IsAlive())
            return Shot.GameObject.Active;
        // Without any shot, only the animation plays.
        return ShotPath == "" || Owner?.ShotAt(ShotPath) is { GameObject.Active: true };
    }

    public void Recoil()
    {
        if (StateName != "")
        {
            if (Animator.IsAlive())
                Animator.Play(StateName + FireStateSuffix);
            AnimatorGroup?.Play(StateName + FireStateSuffix);
        }
        if (RecoilEnd == RecoilStart)
            return;
        RecoilPart(Target, RecoilStart, RecoilEnd, ref RecoilTween);
        RecoilTween!.OnComplete(RepeatIfLooping);
        if (SecondTarget.IsAlive())
            RecoilPart(SecondTarget, SecondRecoilStart, SecondRecoilEnd, ref SecondRecoilTween);
    }

    void RecoilPart(Transform part, Vector2 start, Vector2 end, ref Tween? running)
    {
        GameUtilities.KillTween(running);
        part.LocalPosition = start;
        running = part.TweenLocalPosition(end, RecoilSeconds * RecoilTimeFactor);
    }

    public override void Stop(bool kill)
    {
        if (kill)
        {
            GameUtilities.KillTween(RecoilTween);
            GameUtilities.KillTween(SecondRecoilTween);
        }
        IsPlaying = false;
    }

    public void RepeatIfLooping()
    {
        if (IsPlaying && (IsLooping || RepetitionsLeft > 0))
            PlayOnce();
    }
}
