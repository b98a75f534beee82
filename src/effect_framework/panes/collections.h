/*
 * Keeps ordered lists of pointers and finds their members by position, tag or id. Searches are
 * linear and run in the order of adding, so the first match wins. The derived collections add just
 * the lookups, which need a tag() or an id() in the member type.
 */
#pragma once

#include <algorithm>
#include <vector>

// A list of pointers without duplicates. It deletes the objects only if the caller asks for it.
template <class T> class JTemplateObjectCollection {
public:
    auto begin() const { return m_members.begin(); }
    auto end() const { return m_members.end(); }
    int count() const { return static_cast<int>(m_members.size()); }
    bool contains(const T* member) const { return indexOf(member) >= 0; }
    T* tryItem(int index) const { return index >= 0 && index < count() ? m_members[index] : nullptr; }

    int indexOf(const T* member) const
    {
        const auto found = std::find(begin(), end(), member);
        return found == end() ? -1 : static_cast<int>(found - begin());
    }

    bool add(T* member)
    {
        // Since null never gets in, a null from tryItem() can only mean that the index is out of
        // range. The loop in findByTag() relies on this.
        if (!member || contains(member))
            return false;
        m_members.push_back(member);
        return true;
    }

    bool remove(T* member, bool destroy)
    {
        const auto found = std::find(begin(), end(), member);
        if (found == end())
            return false;
        // The pointer leaves the list before the object is deleted, so a destructor that looks
        // here no longer finds it.
        m_members.erase(found);
        if (destroy)
            delete member;
        return true;
    }

    void removeAll(bool destroy)
    {
        // Going from the back, erasing moves no other members.
        while (!m_members.empty())
            remove(m_members.back(), destroy);
    }

private:
    std::vector<T*> m_members;
};

template <class T> class JTemplatePaneCollection : public JTemplateObjectCollection<T> {
public:
    // To find the next member with the same tag, pass the last match's index plus 1 as start. A
    // negative start finds nothing.
    T* findByTag(int tag, int start = 0) const
    {
        for (int index = start; T* member = this->tryItem(index); ++index)
            if (member->tag() == tag)
                return member;
        return nullptr;
    }
};

template <class T> class JTemplateBitmapCollection : public JTemplateObjectCollection<T> {
public:
    T* findById(int id) const
    {
        const auto found =
            std::find_if(this->begin(), this->end(), [&](const T* member) { return member->id() == id; });
        return found == this->end() ? nullptr : *found;
    }
};
