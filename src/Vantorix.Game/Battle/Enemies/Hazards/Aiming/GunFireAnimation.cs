namespace Vantorix.Game;

/// <summary>Fires a gun, and lets the part that carries it recoil.</summary>
public class GunFireAnimation : ScriptedAnimation
{
    /// <summary>Where the part is pushed. It returns from there to the position zero.</summary>
    public Vector2 RecoilStart;
    public float RecoilSeconds = 1;
    public BaseShot? Shot;
    public Tween? RecoilTween;

    public override void Play()
    {
        if (!CanFire())
            return;
        GameUtilities.KillTween(RecoilTween);
        Target.LocalPosition = RecoilStart;
        RecoilTween = Target.TweenLocalPosition(Vector2.Zero, RecoilSeconds);
        if (Shot.Exists())
            Shot.FireShot();
    }

    bool CanFire()
    {
        bool isBossJumping = GetInParent<BossController>() is { IsJumping: true };
        if (!Target.GameObject.IsActive || !Enabled || !BattleManager.IsPlaying || isBossJumping)
            return false;
        // Without a shot, only the animation plays.
        return !Shot.Exists() || Shot.GameObject.IsActive;
    }
}
