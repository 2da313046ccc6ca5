namespace Vantorix.Game;

/// <summary>Reads a template a frame while the start's bar runs; the first battle would stand still for all of them.</summary>
public sealed class TemplatesAhead : Component
{
    public string[] paths = [];

    int next;

    protected override void Update()
    {
        if (next < paths.Length)
            Templates.Prepare(paths[next++]);
    }
}
