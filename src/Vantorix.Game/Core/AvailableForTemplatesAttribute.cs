namespace Vantorix.Game;

/// <summary>
/// Marks a component that is ready for templates, although none uses it yet. Remove the mark with the first use.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AvailableForTemplatesAttribute : Attribute;
