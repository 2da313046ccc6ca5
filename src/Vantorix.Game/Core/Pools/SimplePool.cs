/*
 * Hands items out in the order they were pushed, and creates none itself.
 */
namespace Vantorix.Game;

/// <summary>A queue of reusable items, first in, first out.</summary>
public class SimplePool<T>
{
    readonly Queue<T> queue;

    public SimplePool() => queue = new();

    public SimplePool(IEnumerable<T> items) => queue = new(items);

    public int Count => queue.Count;

    public void Push(T item, bool checkDuplicate = false)
    {
        // The duplicate check scans the whole queue.
        if (!checkDuplicate || !queue.Contains(item))
            queue.Enqueue(item);
    }

    public T? Pop()
    {
        if (queue.TryDequeue(out T? item))
            return item;
        // On an empty queue the caller gets default, such as null or 0.
        Log.Error("Out of item");
        return default;
    }
}
