/*
 * Collects recoil from the guns and applies it once per frame. Recoil only adds to recoilDir;
 * LateUpdate moves the container by the sum and clears it, and eases the container back to oriPos
 * in frames without new recoil.
 */
namespace Vantorix.Game;

/// <summary>Recoils when one of the guns below it fires, and then returns to its original position.</summary>
public partial class MGRecoilController : Component
{
    public Vector2 oriPos;
    public float recoilRecoverSpeed = 1;
    public Transform? recoilContainer;
    public List<SkarvelBaseShot> allShots = [];
    public Vector2 recoilDir;

    protected override void Wake()
    {
        recoilContainer ??= Transform;
        // Includes inactive guns, so that those switched on later recoil too. A gun that already
        // has a controller keeps it.
        allShots = GetAllInChildren<SkarvelBaseShot>(inactive: true);
        foreach (SkarvelBaseShot shot in allShots)
            shot.recoilCtrl ??= this;
    }

    public void Recoil(Vector2 direction) => recoilDir += direction;

    protected override void LateUpdate()
    {
        if (!recoilContainer.IsAlive())
            return;
        if (recoilDir != Vector2.Zero)
        {
            recoilContainer.Position += recoilDir;
            recoilDir = Vector2.Zero;
        }
        else if (recoilContainer.LocalPosition != oriPos)
        {
            // Covers a fraction of the remaining distance, 2% at speed 1 and 0.02 seconds, so the
            // return slows down. The cap of 1 prevents overshooting in long frames.
            recoilContainer.LocalPosition = Vector2.Lerp(
                recoilContainer.LocalPosition,
                oriPos,
                Math.Min(1, Time.Delta * recoilRecoverSpeed)
            );
        }
    }
}
