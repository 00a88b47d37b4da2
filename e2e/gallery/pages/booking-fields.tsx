/*
 * Shows the themed texts in their types and sizes, and text fields in their variants and states.
 * Only the search field keeps its value in React state; the others start from a defaultValue or
 * empty.
 */
import { useState } from 'react';
import { Text, TextField } from '#/components/themed';
import { BookingTheme } from '../booking-theme';
import { Sample } from '../gallery';

/**
 * Being literals, the numbers fit the size prop of Text, and they double as keys and as the
 * visible number in each line.
 */
const headings = [1, 2, 3, 4, 5, 6] as const;
const paragraphs = [1, 2, 3, 4, 5] as const;
const capitals = [1, 2, 3] as const;

/**
 * A component of its own, so that typing re-renders this field alone and not the whole page.
 */
function Search() {
  // Starts with text in it, so the clearable field has something to clear as soon as the page
  // opens.
  const [text, setText] = useState('Market square');
  return (
    <TextField
      placeholder="Search"
      startIcon="search"
      startIconColor="text.400"
      clearable
      value={text}
      onChangeText={setText}
    />
  );
}

/**
 * The first sample stacks fourteen lines: six headings, five paragraphs and three caps.
 */
export default () => (
  <BookingTheme>
    <Sample name="texts" stacked>
      {headings.map((size) => (
        <Text key={size} type="heading" size={size} numberOfLines={1}>
          Heading {size}
        </Text>
      ))}
      {paragraphs.map((size) => (
        <Text key={size} size={size} color="text.600">
          Paragraph {size}
        </Text>
      ))}
      {capitals.map((size) => (
        <Text key={size} type="caps" size={size} color="success">
          Caps {size}
        </Text>
      ))}
    </Sample>
    <Sample name="fields" stacked>
      <Search />
      <TextField placeholder="Search" />
      <TextField label="Small" size="sm" variant="filled" helperText="What it is for" defaultValue="Filled" />
      <TextField label="Large" size="lg" variant="standard" endIcon="info" defaultValue="Standard" />
      <TextField label="Refused" errorText="What is wrong" startIcon="info" defaultValue="With an error" />
      <TextField label="Closed" disabled startIcon="info" defaultValue="Disabled" />
    </Sample>
  </BookingTheme>
);
