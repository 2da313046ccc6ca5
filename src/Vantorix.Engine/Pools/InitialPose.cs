using System.Numerics;

namespace Vantorix.Engine;

/// <summary>
/// The positions, angles and sizes that a template gives the parts of a pooled object. Each use of the object begins
/// with them.
/// </summary>
sealed class InitialPose
{
    readonly record struct Part(Transform Transform, Transform Parent, Vector2 Position, float Rotation, Vector2 Scale);

    readonly Transform root;
    readonly Vector2 rootScale;
    readonly Part[] parts;

    public InitialPose(Transform root)
    {
        this.root = root;
        rootScale = root.LocalScale;
        List<Part> found = [];
        AddChildren(root, found);
        parts = [.. found];
    }

    static void AddChildren(Transform parent, List<Part> found)
    {
        for (int i = 0; i < parent.ChildCount; i++)
        {
            Transform child = parent.GetChild(i);
            found.Add(new Part(child, parent, child.LocalPosition, child.LocalRotation, child.LocalScale));
            AddChildren(child, found);
        }
    }

    /// <summary>Parts that now belong to another object stay as they are.</summary>
    public void Restore()
    {
        root.LocalScale = rootScale;
        root.LastStepMotion = Vector2.Zero;
        foreach (Part part in parts)
        {
            if (part.Transform.Parent != part.Parent)
                continue;
            part.Transform.LocalPosition = part.Position;
            part.Transform.LocalRotation = part.Rotation;
            part.Transform.LocalScale = part.Scale;
        }
    }
}
