using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// Shows a part of the world. The position of its object is the centre of the view, so shaking the object shakes the
/// screen. Positions in the view are given in pixels from its lower left corner. Only drawing uses other coordinates:
/// world units from the centre of the view.
/// </summary>
public sealed class Camera : Component
{
    public const float ViewHalfWidth = 3.6f;
    public const float ViewHalfHeight = 6.4f;
    public const float PixelsPerUnit = 100;

    /// <summary>In pixels.</summary>
    static readonly Vector2 ViewSize = new(720, 1280);

    static Camera? main;

    /// <summary>The camera of the scene. If there is none, one is created at the origin.</summary>
    public static Camera Main
    {
        get
        {
            if (!main.Exists())
                main = GameObject.FindFirst<Camera>() ?? new GameObject("Camera").Add<Camera>();
            return main;
        }
    }

    /// <summary>Half the height of the visible part of the world. A smaller value zooms in.</summary>
    public float HalfHeight { get; set; } = ViewHalfHeight;

    protected internal override void Wake() => main = this;

    /// <summary>
    /// For drawing: transforms world coordinates to units from the centre of the view. It is the same for everything in
    /// a frame, even if the camera moves meanwhile.
    /// </summary>
    public static Matrix3x2 FrameViewMatrix { get; private set; } = Matrix3x2.Identity;

    internal static void UpdateView() => FrameViewMatrix = CurrentViewMatrix;

    /// <summary>
    /// As <see cref="FrameViewMatrix"/>, but for the current position of the camera, which may have moved since.
    /// </summary>
    static Matrix3x2 CurrentViewMatrix
    {
        get
        {
            if (!main.Exists() || !main.IsActiveAndEnabled)
                return Matrix3x2.Identity;
            Matrix3x2 matrix = Matrix3x2.CreateTranslation(-main.Transform.Position);
            if (main.Transform.Rotation != 0)
                matrix *= Matrix3x2.CreateRotation(-main.Transform.Rotation * Angles.RadiansPerDegree);
            if (main.HalfHeight != ViewHalfHeight)
                matrix *= Matrix3x2.CreateScale(ViewHalfHeight / main.HalfHeight);
            return matrix;
        }
    }

    /// <summary>
    /// Converts a position in the view to world coordinates. The view is 720 × 1280 pixels large, and 0,0 is its lower
    /// left corner.
    /// </summary>
    public Vector2 ToWorld(Vector2 position)
    {
        Vector2 fromCenter = position / PixelsPerUnit - new Vector2(ViewHalfWidth, ViewHalfHeight);
        return Matrix3x2.Invert(CurrentViewMatrix, out Matrix3x2 inverse)
            ? Vector2.Transform(fromCenter, inverse)
            : fromCenter;
    }

    public Vector2 ToView(Vector2 world) =>
        (Vector2.Transform(world, CurrentViewMatrix) + new Vector2(ViewHalfWidth, ViewHalfHeight)) * PixelsPerUnit;

    /// <summary>
    /// Converts a world position to a position in the view, where 0,0 is the lower left corner and 1,1 the upper right.
    /// </summary>
    public Vector2 ToViewFraction(Vector2 world) => ToView(world) / ViewSize;
}
