namespace Vantorix.Game;

/// <summary>
/// Connects objects by straight lines, each of which leads from one object to the next. Unlike a <see cref="Chain"/>,
/// it only draws them, and does not move anything.
/// </summary>
public partial class LinkedLines : Component
{
    /// <summary>The lines. The first one begins at the first node, and so on.</summary>
    public List<LineRenderer> Lines = [];
    public List<Transform> Nodes = [];

    /// <summary>Whether the last node is connected with the first.</summary>
    public bool IsLoop = true;
    public float TextureScrollSpeed = 10;

    protected override void LateUpdate()
    {
        for (int i = 0; i < Lines.Count; i++)
        {
            Transform? from = i < Nodes.Count ? Nodes[i] : null;
            Transform? to = null;
            if (i + 1 < Nodes.Count)
                to = Nodes[i + 1];
            else if (IsLoop && Nodes.Count > 0)
                to = Nodes[0];
            Connect(from, to, Lines[i]);
            Lines[i].TextureOffset -= TextureScrollSpeed * Time.Delta;
        }
    }

    /// <summary>Draws a line between two nodes, or hides it if one of them is missing or inactive.</summary>
    static void Connect(Transform? from, Transform? to, LineRenderer line)
    {
        line.Enabled = from.Exists() && to.Exists() && from.GameObject.IsActive && to.GameObject.IsActive;
        if (!line.Enabled)
            return;
        line.WorldSpace = true;
        line.SetPoints(from!.Position, to!.Position);
    }
}
