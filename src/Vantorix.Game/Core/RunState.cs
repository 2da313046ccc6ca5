/*
 * Register walks a fixed set of types by reflection, snapshots their static fields and hands
 * Restore to World.OnReset. Restore later writes the snapshots back, using Fill for lists.
 * Register must run before play changes these fields, because whatever they hold at that moment is
 * what each reset brings back.
 */
using System.Collections;
using System.Reflection;

namespace Vantorix.Game;

/// <summary>
/// Resets the static fields that screens share during a run when the game restarts in the same process. They get the
/// values that they had at the start, so their classes need no code for it.
/// </summary>
static class RunState
{
    static readonly List<(FieldInfo Field, object? First)> InitialValues = [];

    public static void Register()
    {
        // A second call would snapshot values already changed by play and register Restore twice.
        if (InitialValues.Count > 0)
            return;
        foreach (
            Type type in new[]
            {
                typeof(ItemManager),
                typeof(GAMESTATE),
                typeof(GameManager),
                typeof(AchievementManager),
                typeof(NewbieEventManager),
                typeof(RushState),
                typeof(HomeController),
                typeof(GameNumbers),
            }
        )
        {
            foreach (
                FieldInfo field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            )
            {
                // Constants cannot be set. Fields of other reference types, such as dictionaries,
                // are not recorded and keep their contents. Array and list snapshots are shallow,
                // so their elements stay shared.
                if (
                    !field.IsLiteral
                    && (
                        field.FieldType.IsValueType
                        || field.FieldType == typeof(string)
                        || field.FieldType.IsArray
                        || typeof(IList).IsAssignableFrom(field.FieldType)
                    )
                )
                    InitialValues.Add(
                        (
                            field,
                            field.GetValue(null) switch
                            {
                                Array first => first.Clone(),
                                IList list => list.Cast<object>().ToList(),
                                var value => value,
                            }
                        )
                    );
            }
        }
        World.OnReset(Restore);
    }

    static void Restore()
    {
        foreach ((FieldInfo field, object? first) in InitialValues)
        {
            // Arrays and lists are refilled in place, which also works for readonly fields and
            // keeps references to them valid. CopyTo needs the current array to be at least as
            // long as its snapshot.
            if (first is Array values)
                values.CopyTo((Array)field.GetValue(null)!, 0);
            else if (first is List<object> items)
                Fill((IList)field.GetValue(null)!, items);
            else if (!field.IsInitOnly)
                field.SetValue(null, first);
        }
    }

    static void Fill(IList list, List<object> items)
    {
        list.Clear();
        items.ForEach(item => list.Add(item));
    }
}
