namespace Vantorix.Engine;

/// <summary>A callback that throws is reported and does not take the frame with it.</summary>
public static class Guard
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
