using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Looks at the world. Its object's place is the middle of the view, so shaking the object shakes the picture.</summary>
public sealed class Camera : Component
{
    public const float ViewHalfWidth = 3.6f, ViewHalfHeight = 6.4f, PixelsPerUnit = 100;

    static Camera? main;

    /// <summary>The scene's camera; a resting one where a scene has none.</summary>
    public static Camera Main
    {
        get
        {
            if (!main.IsAlive())
                main = GameObject.FindFirst<Camera>() ?? new GameObject("Camera").Add<Camera>();
            return main;
        }
    }

    public float HalfHeight { get; set; } = ViewHalfHeight;

    protected internal override void Wake() => main = this;

    /// <summary>From the world to the view of this frame: middle 0,0, half height 6.4.</summary>
    public static Matrix3x2 View { get; private set; } = Matrix3x2.Identity;

    internal static void Look() => View = Now;

    static Matrix3x2 Now
    {
        get
        {
            if (!main.IsAlive() || !main.IsActiveAndEnabled)
                return Matrix3x2.Identity;
            Matrix3x2 matrix = Matrix3x2.CreateTranslation(-main.Transform.Position);
            if (main.Transform.Rotation != 0)
                matrix *= Matrix3x2.CreateRotation(-main.Transform.Rotation * Angles.ToRadians);
            return main.HalfHeight == ViewHalfHeight ? matrix : matrix * Matrix3x2.CreateScale(ViewHalfHeight / main.HalfHeight);
        }
    }

    /// <summary>From the 720 × 1280 view, y up from the lower left corner, to the world.</summary>
    public Vector2 ToWorld(Vector2 view)
    {
        Vector2 middle = view / PixelsPerUnit - new Vector2(ViewHalfWidth, ViewHalfHeight);
        return Matrix3x2.Invert(Now, out Matrix3x2 inverse) ? Vector2.Transform(middle, inverse) : middle;
    }

    public Vector2 ToView(Vector2 world) =>
        (Vector2.Transform(world, Now) + new Vector2(ViewHalfWidth, ViewHalfHeight)) * PixelsPerUnit;

    /// <summary>0,0 to 1,1 inside the view.</summary>
    public Vector2 ToViewport(Vector2 world) => ToView(world) / new Vector2(720, 1280);
}
