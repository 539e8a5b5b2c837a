using Fernhollow.Foundation.Collections;

namespace Fernhollow.Foundation.Extensions;

/// <summary>Merges into, visits and drains dictionaries.</summary>
public static class DictionaryExtensions
{
    extension<TKey, TValue>(Dictionary<TKey, TValue> dictionary) where TKey : notnull
    {
        /// <summary>Sets every pair; a later value replaces an earlier one under the same key.</summary>
        public Dictionary<TKey, TValue> AddRange(IEnumerable<KeyValuePair<TKey, TValue>> values)
        {
            foreach (var (key, value) in values)
            {
                dictionary[key] = value;
            }

            return dictionary;
        }

        public void ForEachValue(Action<TValue> action)
        {
            foreach (var value in dictionary.Values)
            {
                action(value);
            }
        }

        public DictionaryDrain<TKey, TValue> Drain(Predicate<KeyValuePair<TKey, TValue>> filter) => new(dictionary, filter);
    }
}
