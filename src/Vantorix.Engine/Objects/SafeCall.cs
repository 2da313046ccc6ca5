namespace Vantorix.Engine;

/// <summary>Runs callbacks and logs their exceptions, so that a failing one does not abort the frame.</summary>
public static class SafeCall
{
    internal static void Run(Component component, Action<Component> call)
    {
        try
        {
            call(component);
        }
        catch (Exception error)
        {
            Log.Exception(error, component);
        }
    }

    public static void Run(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
