namespace Vantorix.Game;

/// <summary>
/// Small extension methods. Each file contains those of one kind; this one is about lists and dictionaries.
/// </summary>
public static partial class ExtensionMethods
{
    /// <summary>Adds the item unless the list contains it. Returns whether it was added.</summary>
    public static bool AddDistinct<T>(this IList<T> list, T item)
    {
        if (list.Contains(item))
            return false;
        list.Add(item);
        return true;
    }

    /// <summary>Removes null entries and destroyed objects.</summary>
    public static void RemoveNulls<T>(this List<T> list) =>
        list.RemoveAll(static item =>
            item is null or Component { IsDestroyed: true } or GameObject { IsDestroyed: true }
        );

    public static bool Contains<T>(this T[] array, T element) => Array.IndexOf(array, element) >= 0;

    public static int IndexOf<T>(this T[] array, T element) => Array.IndexOf(array, element);

    public static T GetLastElement<T>(this T[] array) => array[^1];

    public static T GetRandomElement<T>(this T[] array) => array[GameRandom.Range(0, array.Length)];

    public static T GetRandomElement<T>(this IReadOnlyList<T> list) => list[GameRandom.Range(0, list.Count)];

    /// <summary>
    /// Shuffles independently of the game's seed. Use <see cref="GameRandom.Shuffle"/> for results that must be
    /// reproducible.
    /// </summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (int last = list.Count - 1; last > 0; last--)
        {
            int other = System.Random.Shared.Next(last + 1);
            (list[other], list[last]) = (list[last], list[other]);
        }
    }

    /// <summary>
    /// Returns the sequence with a section moved to <paramref name="insertionPoint"/>. All positions refer to the
    /// original order.
    /// </summary>
    public static IEnumerable<T> MoveSection<T>(
        this IEnumerable<T> source,
        int insertionPoint,
        int startIndex,
        int count
    )
    {
        IEnumerable<T> section = source.Skip(startIndex).Take(count);
        int index = 0;
        foreach (T element in source)
        {
            if (index == insertionPoint)
            {
                foreach (T moved in section)
                    yield return moved;
            }
            bool isInSection = index >= startIndex && index < startIndex + count;
            if (!isInSection)
                yield return element;
            index++;
        }
        bool belongsAtEnd = index == insertionPoint;
        if (!belongsAtEnd)
            yield break;
        foreach (T moved in section)
            yield return moved;
    }

    /// <summary>Appends all integers of a range, both ends included.</summary>
    public static void AppendRange(this List<int> list, int from, int to)
    {
        for (int i = from; i <= to; i++)
            list.Add(i);
    }

    public static string JoinWithCommas(this IEnumerable<string> list) => string.Join(',', list);

    public static bool IsOneOf<T>(this T value, params T[] values) => Array.IndexOf(values, value) >= 0;

    /// <summary>Returns a random integer between the two elements, both included.</summary>
    public static int GetRandomIntWithin(this int[] range) => GameRandom.Range(range[0], range[1] + 1);

    /// <summary>Returns a random number between the two elements, or 0 if there are not exactly two.</summary>
    public static float GetRandomFloatWithin(this float[] range) =>
        range.Length == 2 ? GameRandom.Range(range[0], range[1]) : 0;

    /// <summary>
    /// Returns the index of the range that contains the value, or -1. The ranges begin at 0, and <paramref
    /// name="bounds"/> lists their upper ends: with the bounds 5 and 10, the value 7 is in range 1.
    /// </summary>
    public static int FindRangeIndex(this float value, float[] bounds) =>
        value < 0 ? -1 : Array.FindIndex(bounds, bound => value <= bound);

    /// <summary>Adds all entries of the other dictionary. They replace those with the same key.</summary>
    public static void MergeFrom<K, V>(this IDictionary<K, V> dictionary, IDictionary<K, V> other)
    {
        foreach ((K key, V value) in other)
            dictionary[key] = value;
    }

    /// <summary>Copies the dictionary and its lists, but not their elements.</summary>
    public static Dictionary<K, List<V>> CloneWithLists<K, V>(this Dictionary<K, List<V>> dictionary)
        where K : notnull => dictionary.ToDictionary(pair => pair.Key, pair => new List<V>(pair.Value));

    public static void ForEachIndex<T>(this IReadOnlyList<T> list, Action<int>? action)
    {
        for (int i = 0; i < list.Count; i++)
            action?.Invoke(i);
    }
}
