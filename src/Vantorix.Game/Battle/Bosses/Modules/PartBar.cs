/*
 * Each LateUpdate compares progress with the previous frame's; a drop restarts a countdown, during
 * which the pictures are on and the transform is rewritten against the parent's.
 */
namespace Vantorix.Game;

/// <summary>A boss part's own health. It hangs upright below its part, and shows for a while after each hit.</summary>
public sealed class PartBar : MGProgressBar
{
    const float ShownFor = 1;

    /// <summary>
    /// Read once as a local offset, then added in world units, so the part's rotation and scale
    /// don't shift it.
    /// </summary>
    Vector2 place;
    float shownAs, left;
    List<SpriteRenderer> pictures = [];

    protected override void Wake()
    {
        place = Transform.LocalPosition;
        pictures = GetAllInChildren<SpriteRenderer>(inactive: true);
        Show(0);
    }

    protected override void LateUpdate()
    {
        if (progress < shownAs)
            left = ShownFor;
        shownAs = progress;
        if (left <= 0)
            return;
        left -= Time.Delta;
        // The frame that uses up the time passes 0 here, which hides the pictures before the early
        // return takes over.
        Show(Math.Clamp(left * 2, 0, 1));
        if (Transform.Parent is not { } part)
            return;
        Transform.Rotation = 0;
        Transform.Position = part.Position + place;
        Vector2 size = part.WorldScale;
        // A part's X scale of -2 gives -0.5, which cancels size and mirroring; the floor avoids
        // dividing by zero.
        Transform.LocalScale = new Vector2(1 / Math.Max(0.01f, MathF.Abs(size.X)) * MathF.Sign(size.X), 1 / Math.Max(0.01f, size.Y));
    }

    void Show(float alpha)
    {
        foreach (SpriteRenderer picture in pictures)
            picture.Enabled = alpha > 0;
    }
}
