using System.Numerics;

namespace Vantorix.Engine;

/// <summary>What the player's hands do at one update.</summary>
public sealed class InputFrame
{
    /// <summary>In the 720 × 1280 view, y up.</summary>
    public Vector2 Pointer { get; set; }

    /// <summary>How far a caught mouse has moved since the last update, in the view's units.</summary>
    public Vector2 Motion { get; set; }

    /// <summary>Where a caught mouse stands that has a place and ends at the screen's edge, in the view's units.</summary>
    public Vector2? Place { get; set; }

    public bool Pressed { get; set; }
    public bool Second { get; set; }
    public bool Middle { get; set; }

    /// <summary>Notches of the wheel since the last update; up and right are positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>What was typed since the last update, in any language.</summary>
    public string Typed { get; set; } = "";

    public bool[] Keys { get; } = new bool[Enum.GetValues<Key>().Length];

    internal void Clear()
    {
        (Pointer, Motion, Place, Pressed, Second, Middle, Wheel, Typed) = (default, default, null, false, false, false, default, "");
        Array.Clear(Keys);
    }
}

/// <summary>A window, or somebody who plays by a script.</summary>
public interface IInputBackend
{
    /// <summary>Called once before each update. A press shorter than an update must still show in one of them.</summary>
    void Read(InputFrame into);

    string Clipboard { get; set; }
}
