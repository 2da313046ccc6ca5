namespace Vantorix.Engine;

/// <summary>Runs callbacks and logs their exceptions, so that a failing one does not abort the frame.</summary>
public static class SafeCall
{
    internal static void Run(Component component, Action<Component> action)
    {
        try
        {
            action(component);
        }
        catch (Exception error)
        {
            Log.Exception(error, component);
        }
    }

    public static void Run(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
