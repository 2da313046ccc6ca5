using System.Runtime.CompilerServices;

namespace Vantorix.Engine;

/// <summary>
/// Components in the order in which they were added. Each one stores its index, so removal is cheap; gaps are closed
/// only while nothing iterates over the list.
/// </summary>
sealed class ComponentList(int kind)
{
    // The kinds of lists: all components of one type, and those that override a callback.
    public const int AllOfType = 0;
    public const int PhysicsStep = 1;
    public const int Update = 2;
    public const int LateUpdate = 3;
    public const int EndOfFrame = 4;
    public const int KindCount = 5;

    /// <summary>A removed component leaves a null.</summary>
    readonly List<Component?> items = [];

    /// <summary>Number of gaps in the list, left by removed components.</summary>
    int gapCount;

    /// <summary>How many calls of <see cref="ForEach"/> are running, one within the other.</summary>
    int runningLoops;

    /// <summary>A component's index in each kind of list, plus 1. 0 means that it is not in the list.</summary>
    [InlineArray(KindCount)]
    public struct Slots
    {
        int first;
    }

    public int Count => items.Count - gapCount;

    public void Add(Component component)
    {
        if (component.Slots[kind] != 0)
            return;
        items.Add(component);
        component.Slots[kind] = items.Count;
    }

    public void Remove(Component component)
    {
        int slot = component.Slots[kind];
        if (slot == 0)
            return;
        items[slot - 1] = null;
        component.Slots[kind] = 0;
        gapCount++;
        // Closing the gaps goes through the whole list, so do it only once there are many.
        if (runningLoops == 0 && gapCount > 32 && gapCount > items.Count / 2)
            Compact();
    }

    public void Clear()
    {
        foreach (Component? component in items)
        {
            if (component != null)
                component.Slots[kind] = 0;
        }
        items.Clear();
        gapCount = 0;
    }

    /// <summary>
    /// Calls every started component that was in the list at the beginning and has not been removed since. An exception
    /// in one does not stop the others.
    /// </summary>
    public void ForEach(Action<Component> action)
    {
        runningLoops++;
        int end = items.Count;
        int index = 0;
        // Runs once, and again after each exception. To enter a try for each component would take longer.
        while (index < end)
        {
            try
            {
                for (; index < end; index++)
                {
                    Component? component = items[index];
                    if (component is { HasStarted: true })
                        action(component);
                }
            }
            catch (Exception error)
            {
                Log.Exception(error, items[index]);
                index++;
            }
        }
        runningLoops--;
        // Close the gaps earlier here, because each loop takes longer with them.
        if (runningLoops == 0 && gapCount > 0 && gapCount > items.Count / 4)
            Compact();
    }

    public Component? FindFirst()
    {
        foreach (Component? component in items)
        {
            if (component != null)
                return component;
        }
        return null;
    }

    public void CopyTo<T>(List<T> results)
        where T : class
    {
        foreach (Component? component in items)
        {
            if (component is T match)
                results.Add(match);
        }
    }

    /// <summary>Closes the gaps.</summary>
    void Compact()
    {
        int kept = 0;
        for (int i = 0; i < items.Count; i++)
        {
            Component? component = items[i];
            if (component == null)
                continue;
            items[kept] = component;
            kept++;
            component.Slots[kind] = kept;
        }
        items.RemoveRange(kept, items.Count - kept);
        gapCount = 0;
    }
}
