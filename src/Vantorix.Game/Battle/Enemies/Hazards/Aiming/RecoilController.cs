namespace Vantorix.Game;

/// <summary>Recoils when one of the guns below it fires, and then returns to the position zero.</summary>
public class RecoilController : Component
{
    /// <summary>Fraction of the recoil that is undone per second.</summary>
    public float RecoveryRate = 1;
    public Transform? RecoilingPart;
    public List<BaseShot> Shots = [];
    public Vector2 PendingRecoil;

    protected override void Wake()
    {
        RecoilingPart ??= Transform;
        Shots = GetAllInChildren<BaseShot>(inactive: true);
        foreach (BaseShot shot in Shots)
            shot.RecoilController ??= this;
    }

    public void AddRecoil(Vector2 direction) => PendingRecoil += direction;

    protected override void LateUpdate()
    {
        if (!RecoilingPart.Exists())
            return;
        if (PendingRecoil != Vector2.Zero)
        {
            RecoilingPart.Position += PendingRecoil;
            PendingRecoil = Vector2.Zero;
        }
        else if (RecoilingPart.LocalPosition != Vector2.Zero)
        {
            RecoilingPart.LocalPosition *= 1 - Math.Min(1, Time.Delta * RecoveryRate);
        }
    }
}
