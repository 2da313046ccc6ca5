/*
 * Fires through the owner and paces repeated shots by the recoil itself. _Play asks CanFire,
 * clears the previous run with Stop, starts Recoil and then hands the owner either the shot or its
 * path. When the tween on Target ends, OnCompleteTween calls _Play again while loop is set or
 * _loops is above zero. If from equals to, no tween runs, so nothing here starts a repeat.
 */
namespace Vantorix.Game;

/// <summary>Fires a gun with its recoil and fire animation, once or several times.</summary>
public partial class MGAnimFire : MGAnimBase
{
    public Animator? anim;
    public MGSimpleAnimGroup? animGroup;
    public string animId = "";
    public string animFirePostfix = "_Fire";
    public Vector2 from;
    public Vector2 to;
    public Vector2 fromSub;
    public Vector2 toSub;
    public float duration = 1;
    public float shotDelayMult = 1;

    /// <summary>Second part that recoils as well.</summary>
    public Transform? targetSub;
    public SkarvelBaseShot? shot;

    /// <summary>Path of the shot below the boss's animation, used when <see cref="shot"/> is not set.</summary>
    public string shotPath = "";
    public Tween? twn;
    public Tween? twnSub;
    public bool isPlaying;

    protected override void _Play()
    {
        // Checked before the base call, so a refused shot neither reaches the base class nor
        // disturbs a recoil that is still running.
        if (!CanFire())
            return;
        base._Play();
        // Stop also clears isPlaying, so the flag has to be set after it, or OnCompleteTween would
        // not repeat.
        Stop(true);
        isPlaying = true;
        Recoil();
        if (shot.IsAlive())
            owner?.OnFireShot(shot);
        else if (shotPath != "")
            owner?.OnFirePath(shotPath);
    }

    bool CanFire()
    {
        if (
            !Target.GameObject.Active
            || !Enabled
            || !GameManager.isPlaying
            || GetInParent<MGBossController>() is { isJumping: true }
        )
            return false;
        // A shot that is set decides alone: if it is inactive, shotPath is not tried.
        if (shot.IsAlive())
            return shot.GameObject.Active;
        // Without any shot, only the animation plays.
        return shotPath == "" || owner?.GetShot(shotPath) is { GameObject.Active: true };
    }

    public void Recoil()
    {
        if (animId != "")
        {
            if (anim.IsAlive())
                anim.Play(animId + animFirePostfix);
            animGroup?.Play(animId + animFirePostfix);
        }
        if (to == from)
            return;
        Kick(Target, from, to, ref twn);
        twn!.OnComplete(OnCompleteTween);
        if (targetSub.IsAlive())
            Kick(targetSub, fromSub, toSub, ref twnSub);
    }

    void Kick(Transform part, Vector2 start, Vector2 end, ref Tween? running)
    {
        MGUtils.KillTween(running);
        part.LocalPosition = start;
        // The factor also changes the time between repeats: a duration of 1 with a factor of 0.5
        // fires again after half a second.
        running = part.TweenLocalPosition(end, duration * shotDelayMult);
    }

    public override void Stop(bool kill)
    {
        if (kill)
        {
            MGUtils.KillTween(twn);
            MGUtils.KillTween(twnSub);
        }
        isPlaying = false;
    }

    public void OnCompleteTween()
    {
        if (isPlaying && (loop || _loops > 0))
            _Play();
    }
}
