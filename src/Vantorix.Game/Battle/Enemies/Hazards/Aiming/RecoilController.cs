namespace Vantorix.Game;

/// <summary>Recoils when one of the guns below it fires, and then returns to its original position.</summary>
public partial class RecoilController : Component
{
    public Vector2 RestPosition;
    public float RecoverRate = 1;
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
        if (!RecoilingPart.IsAlive())
            return;
        if (PendingRecoil != Vector2.Zero)
        {
            RecoilingPart.Position += PendingRecoil;
            PendingRecoil = Vector2.Zero;
        }
        else if (RecoilingPart.LocalPosition != RestPosition)
        {
            RecoilingPart.LocalPosition = Vector2.Lerp(
                RecoilingPart.LocalPosition,
                RestPosition,
                Math.Min(1, Time.Delta * RecoverRate)
            );
        }
    }
}
