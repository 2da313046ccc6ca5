using System.Numerics;

namespace Vantorix.Engine;

/// <summary>Input from a script. The requested steps are carried out one per update.</summary>
public sealed class ScriptedInput : IInputSource
{
    const int UpdatesPerSecond = 60;

    readonly Queue<Action<InputFrame>> steps = [];

    public string Clipboard { get; set; } = "";

    public bool IsIdle => steps.Count == 0;

    public void Press(Vector2 position) =>
        steps.Enqueue(frame =>
        {
            frame.PointerPosition = position;
            frame.IsLeftHeld = true;
        });

    public void Move(Vector2 position) => steps.Enqueue(frame => frame.PointerPosition = position);

    /// <summary>Moves like a captured mouse.</summary>
    public void MoveCaptured(Vector2 movement) => steps.Enqueue(frame => frame.CapturedMovement = movement);

    public void Release() => steps.Enqueue(static frame => frame.IsLeftHeld = false);

    public void HoldKey(Key key) => steps.Enqueue(frame => frame.Keys[(int)key] = true);

    public void ReleaseKey(Key key) => steps.Enqueue(frame => frame.Keys[(int)key] = false);

    public void Type(string text) => steps.Enqueue(frame => frame.TypedText = text);

    public void TurnWheel(Vector2 notches) => steps.Enqueue(frame => frame.Wheel = notches);

    public void Click(Vector2 position)
    {
        Press(position);
        Release();
    }

    public void Drag(Vector2 from, Vector2 to, float seconds)
    {
        Press(from);
        int updates = Math.Max(1, (int)MathF.Round(seconds * UpdatesPerSecond));
        for (int i = 1; i <= updates; i++)
            Move(Vector2.Lerp(from, to, (float)i / updates));
        Release();
    }

    /// <summary>Presses and releases a key while others are held, as in PressKey(Key.V, Key.Control).</summary>
    public void PressKey(Key key, params Key[] held)
    {
        foreach (Key heldKey in held)
            HoldKey(heldKey);
        HoldKey(key);
        ReleaseKey(key);
        foreach (Key heldKey in held)
            ReleaseKey(heldKey);
    }

    /// <summary>
    /// Runs the world until all requested steps are done, and then for <paramref name="extraUpdates"/> updates.
    /// </summary>
    public void RunSteps(int extraUpdates = 1)
    {
        while (!IsIdle)
            World.RunFrame();
        for (int i = 0; i < extraUpdates; i++)
            World.RunFrame();
    }

    public void Read(InputFrame frame)
    {
        if (steps.TryDequeue(out Action<InputFrame>? step))
            step(frame);
    }
}
